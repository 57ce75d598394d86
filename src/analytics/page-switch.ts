/*
 * Turns the addresses of successive page switches into analytics records. Each log made by
 * `createPageSwitchLog` remembers the last visit and its time, so its function has to be called
 * once per switch and in order. Queries pass through `redactQuery` before they are kept or
 * recorded.
 */
import { redactQuery } from '@/platform/analytics-filter'
import { decodeText } from '@/utils/url'

const pageSwitchTitles: Record<string, string> = {
  '/subPackages/mine-package/login/mobileLogin': '手机号登录页',
  '/subPackages/mine-package/login/verificationCode': '验证码输入页',
  '/pages/index/index': '首页',
  '/pages/rexiao/rexiao': '热销好煤页',
  '/pages/mine/mine': '我的页',
  '/pages/live/index': '车流实况页',
}

type Query = Record<string, string>

function readVisit(address: string): { path: string; query: Query } {
  const [path = '', text = ''] = address.split('?')
  const pairs = text.split('&').filter(Boolean).map((pair) => {
    const [name = '', value = ''] = pair.split('=').map(decodeText)
    return [name, value]
  })
  // Leading slashes are reduced to one, so that `pages/mine/mine` and `/pages/mine/mine` find the
  // same title.
  return { path: `/${path.replace(/^\/+/, '')}`, query: redactQuery(path, Object.fromEntries(pairs)) }
}

/** Returns a function that creates the analytics record of a page switch. */
export function createPageSwitchLog(startTime: number) {
  let last: ReturnType<typeof readVisit> = { path: '', query: {} }
  let lastTime = startTime
  return (address: string, topRoute: string | undefined, now = Date.now()) => {
    const to = readVisit(address)
    // Before the first switch there is no last visit, so the route on top stands in, or `unknown`
    // without one.
    const from = last.path || (topRoute ? `/${topRoute}` : 'unknown')
    const record = {
      from_page: from,
      from_title: pageSwitchTitles[from] ?? '',
      from_query: JSON.stringify(last.query),
      to_page: to.path,
      to_title: pageSwitchTitles[to.path] ?? '',
      to_query: JSON.stringify(to.query),
      stay_time: now - lastTime,
    }
    last = to
    lastTime = now
    return record
  }
}
