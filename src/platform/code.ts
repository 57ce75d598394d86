import type { Component } from 'vue'
import { defineAsyncComponent } from 'vue'
import { restartApp } from './device'
import { ask, toast } from './notices'

/**
 * Loads a part of the app's code, at the second try if need be, and tells the user when it doesn't come. What the server
 * no longer has, since a new version took its place, comes only when the app starts anew.
 */
export async function loadCode<T>(load: () => Promise<T>): Promise<T> {
  const begun = performance.now()
  try {
    return await load()
  }
  catch (error) {
    if (await isServerThere()) {
      await renewCode(begun)
      return load().catch(offerRestart)
    }
    toast('抱歉，网络暂时不给力')
    throw error
  }
}

const isServerThere = () => fetch(location.pathname, { method: 'HEAD', cache: 'no-store' }).then(({ ok }) => ok, () => false)

/** The phone may keep what a server once answered in place of a file, such as its page for missing ones. */
async function renewCode(since: number): Promise<void> {
  const files = performance.getEntriesByType('resource').filter(({ name, startTime }) => startTime >= since && /\.(?:js|css)$/.test(name))
  await Promise.allSettled(files.map(({ name }) => fetch(name, { cache: 'reload' })))
}

let isOffered = false

function offerRestart(error: unknown): never {
  if (!isOffered) {
    isOffered = true // a page may miss several parts
    void ask({ title: '需要重新打开应用', text: '应用已经更新，重新打开后即可继续使用。', yes: '重新打开', outlivesPage: true })
      .then(answer => answer === 'yes' && restartApp())
      .finally(() => isOffered = false)
  }
  throw error
}

/** A component whose code comes when it is first drawn. On a bad line it's asked for again, ever less often. */
export const lazyComponent = <T extends Component>(loader: () => Promise<T | { default: T }>): T =>
  defineAsyncComponent<T>({ loader: loader as () => Promise<T>, onError: (_, retry, fail, attempts) => void setTimeout(retry, 2000 * attempts) })
