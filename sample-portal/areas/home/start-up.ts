import { Hono } from 'hono'
import { day, moment } from '../../clock'
import { control } from '../../control'
import { outcomes } from '../../outcomes'
import { answer, get, post, visitor } from '../../portal'
import { collection } from '../../records'

const posters = collection('posters', () => [{
  id: 1,
  name: '每日报价',
  start_time: `${day(-30)} 00:00:00`,
  end_time: `${day(60)} 23:59:59`,
  picture_url: 'poster/open-screen-1.png',
  update_time: moment(-60 * 24 * 30),
  net_path: '/pages/quotation/quotation',
}])

const isShown = ({ start_time, end_time }: { start_time: string; end_time: string }) => start_time <= moment() && end_time >= moment()

/** Returns the poster itself, without `ok` and `msg` around it. */
get('/open_screen_poster/get_current_for_app', visitor(() => posters.find(isShown) ?? null))

control('开屏海报', {
  rows: () => posters.all(),
  title: poster => poster.name,
  state: poster => isShown(poster) ? '展示中' : '已下线',
  actions: {
    下线: { when: isShown, run: poster => posters.change(poster.id, { end_time: moment(-1) }) },
    上线: { when: poster => !isShown(poster), run: poster => posters.change(poster.id, { end_time: `${day(60)} 23:59:59` }) },
  },
})

/** Version 2.4.0. */
const published = 2400
const stateOf = outcomes('应用版本', { 线上版本: ['没有新版本', '可选更新', '强制更新', '静默更新'] })

post('/edition/get_renew_edition', visitor(({ body, request }) => {
  const state = stateOf('线上版本')
  const installed = Number(body.edition_number) || 0
  return answer({
    edition_issue: 1,
    // Never older than the installed version, so that an installed update isn't offered again.
    edition_number: state === '没有新版本' ? installed : Math.max(installed, published),
    edition_name: 'V2.4.0',
    edition_url: new URL('/sample/update/kalvora.wgt', request.url).href,
    package_type: 1,
    edition_silence: state === '静默更新' ? 1 : '',
    edition_force: state === '强制更新' ? 1 : 0,
    describe: '1.报价页打开更快;2.修复订单列表偶尔重复的问题;3.优化车牌录入',
  })
}))

const site = new Hono()

/** The update, sent slowly enough for its progress to be seen. */
site.get('/update/kalvora.wgt', () => {
  const piece = new Uint8Array(64_000)
  let left = 30
  return new Response(new ReadableStream({
    async pull(stream) {
      await new Promise(resolve => setTimeout(resolve, 60))
      stream.enqueue(piece)
      if (--left === 0)
        stream.close()
    },
  }), { headers: { 'content-type': 'application/octet-stream', 'content-length': String(piece.length * left) } })
})

export default site
