import type { Component } from 'vue'
import { defineAsyncComponent } from 'vue'
import { restartApp } from './device'
import { ask, toast } from './notices'

/**
 * Loads a part of the app's code, with one retry if the server can be reached, and tells the user when that fails. After an
 * update the server may no longer have the files of the running version; the user is then asked to restart the app.
 */
export async function loadCode<T>(load: () => Promise<T>): Promise<T> {
  const begun = performance.now()
  try {
    return await load()
  }
  catch (error) {
    if (await isServerThere()) {
      await refetchFiles(begun)
      return load().catch(offerRestart)
    }
    toast('抱歉，网络暂时不给力')
    throw error
  }
}

const isServerThere = () => fetch(location.pathname, { method: 'HEAD', cache: 'no-store' }).then(({ ok }) => ok, () => false)

/** Fetches the files again past the browser's cache, which may hold a wrong response for them, such as the server's 404 page. */
async function refetchFiles(since: number): Promise<void> {
  const files = performance.getEntriesByType('resource').filter(({ name, startTime }) => startTime >= since && /\.(?:js|css)$/.test(name))
  await Promise.allSettled(files.map(({ name }) => fetch(name, { cache: 'reload' })))
}

let isOffered = false

function offerRestart(error: unknown): never {
  if (!isOffered) {
    isOffered = true // one question is enough, even if a page lacks several parts
    void ask({ title: '需要重新打开应用', text: '应用已经更新，重新打开后即可继续使用。', yes: '重新打开', outlivesPage: true })
      .then(answer => answer === 'yes' && restartApp())
      .finally(() => isOffered = false)
  }
  throw error
}

/** A component whose code is loaded when it is first rendered. A failed load is retried, at growing intervals. */
export const lazyComponent = <T extends Component>(loader: () => Promise<T | { default: T }>): T =>
  defineAsyncComponent<T>({ loader: loader as () => Promise<T>, onError: (_, retry, fail, attempts) => void setTimeout(retry, 2000 * attempts) })
