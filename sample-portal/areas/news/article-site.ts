import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { icon } from '../../web/icons'
import { webPage } from '../../web/page'
import { news } from './news'

const site = new Hono()

/** An article as the app shows it. The part after "#" says whether the reader is signed in. */
site.get('/article', (c) => {
  const item = news.get(c.req.query('id'))
  const back = html`<button data-type="navigateBack" aria-label="返回">${icon('back')}</button>`
  if (!item)
    return c.html(webPage('资讯', html`<nav>${back}</nav><h1>资讯不存在或已删除</h1>`, barStyle), 404)
  return c.html(webPage(item.title, html`
    <nav>${back}<button data-type="share" aria-label="分享">${icon('share')}</button></nav>
    <h1>${item.title}</h1>
    <p><small>${item.labels} · ${item.push_time.slice(0, 16)}</small></p>
    <img src="/sample/media/${item.cover_picture}" alt="">
    ${raw(item.rich_text.replace(/<script.*?<\/script>| on\w+="[^"]*"| style="[^"]*"/g, ''))}
    <footer><p>登录后可以收藏、评论和查看全部数据。</p><button data-type="toLogin">登录</button></footer>
    <script>${raw(`
      document.querySelector('footer').hidden = location.hash === '#signed-in'
      const article = ${JSON.stringify({ id: item.id, title: item.title, summary: item.labels, cover: `/sample/media/${item.cover_picture}` }).replaceAll('<', '\\u003c')}
      article.cover = new URL(article.cover, location.href).href
      addEventListener('click', ({ target }) => {
        const { type } = target.closest('[data-type]')?.dataset ?? {}
        if (type) parent.postMessage({ type, data: type === 'share' ? article : undefined }, '*')
      })
    `)}</script>`, `
      ${barStyle}
      img { width: 100%; border-radius: 12px }
      table { width: 100%; border-collapse: collapse }
      th, td { padding: 8px; border: 1px solid #eee; text-align: left }
      footer { margin-top: 32px; padding: 16px; border-radius: 12px; background: #f6f6f6; text-align: center }
    `))
})

/** Looks like the title bar of the app. */
const barStyle = `
  body { padding-top: 0 }
  nav { position: sticky; top: 0; display: flex; justify-content: space-between; margin: 0 -16px 8px; background: white }
  nav button { display: grid; place-items: center; width: 54px; height: 48px; padding: 0; border-radius: 0; background: none; color: #333; font-size: 22px }
  nav button:first-child { font-size: 29px }
`

export default site
