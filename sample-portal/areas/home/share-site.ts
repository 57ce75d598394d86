import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { inWorld, worldName } from '../../records'
import { webPage } from '../../web/page'
import { goods } from '../coal/goods'
import { showFollow, suppliers } from '../coal/suppliers'
import { userOfToken } from '../accounts/users'

const site = new Hono()

/** The target of shared links. The part after "#" says which page is meant. Only the browser knows it, so a script reads it. */
site.on('GET', ['/share', '/share/', '/share/source'], c => c.html(webPage('Kalvora', html`
  <h1>Kalvora</h1>
  <p>朋友分享了一个页面给您。行情报价、找煤、下单和派车，都在Kalvora里。</p>
  <p><a class="button" href="/">打开Kalvora</a></p>
  <script>${raw(`
    const world = ${JSON.stringify(worldName()).replaceAll('<', '\\u003c')}
    const worldQuery = '&sample-world=' + encodeURIComponent(world) // a frame sends no cookies
    const address = location.hash.replace(/^#\\/?/, '')
    if (address.startsWith('pages/store/storeH5')) {
      const query = new URLSearchParams(address.replace(/^[^?]*/, ''))
      const visitor = new URLSearchParams({ token: query.get('token') ?? '', world })
      location.replace('/sample/store?seller_id=' + encodeURIComponent(query.get('seller_id')) + worldQuery + '#' + visitor)
    }
    else if (address.startsWith('subPackages/mine-package/coalInformation/details?')) {
      const query = new URLSearchParams(address.replace(/^[^?]*/, ''))
      location.replace('/sample/article?id=' + encodeURIComponent(query.get('id')) + worldQuery + (query.get('token') ? '#signed-in' : ''))
    }
    else if (address.startsWith('pages/previewVideo/infoVideo/infoVideo?'))
      location.replace('/sample/player#world=' + encodeURIComponent(world) + '&' + address.replace(/^[^?]*\\?/, ''))
    else if (/^(pages|subPackages)\\//.test(address))
      document.querySelector('a').href = '/#/' + address
  `)}</script>`, 'body { padding-top: 80px; text-align: center }')))

/** A seller's store, which the app shows in a frame. It tells the app what the user taps. The part after "#" says who the user is. */
site.get('/store', (c) => {
  const shop = suppliers.get(c.req.query('seller_id'))
  if (!shop)
    return c.html(webPage('店铺', html`<h1>店铺不存在或已关闭</h1>`), 404)
  const offered = goods.where(one => one.supplier_id === shop.id && one.goods_state)
  return c.html(webPage(shop.seller_name, html`
    <header>
      <img src="/sample/media/${shop.seller_icon}" alt="">
      <div>
        <h1>${shop.seller_name}</h1>
        ${shop.seller_label.split(',').filter(Boolean).map(label => html`<span>${label}</span>`)}
      </div>
      <button id="follow" data-type="store_follow_click" hidden>关注</button>
      <button data-type="store_detail_share" class="quiet">分享</button>
    </header>
    <h2>在售商品（${offered.length}）</h2>
    ${offered.map(one => html`<article data-type="store_goods_click">
      <img src="/sample/media/${one.picture_product_urls.split(',')[0]}" alt="" loading="lazy">
      <div>
        <b>${one.goods_show_name}</b>
        <small>${[one.mine_factory_show_name, one.settlement_mode].filter(Boolean).join(' · ')}</small>
        <strong>¥${one.goods_price}<small>/吨</small></strong>
      </div>
    </article>`)}
    ${offered.length ? '' : html`<p>店铺还没有上架商品。</p>`}
    <script>${raw(`
      const shop = ${JSON.stringify({ name: shop.seller_name, icon: shop.seller_icon }).replaceAll('<', '\\u003c')}
      addEventListener('click', ({ target }) => {
        const { type } = target.closest('[data-type]')?.dataset ?? {}
        if (type) parent.postMessage({ type, data: shop }, '*')
      })
      const visitor = location.hash.slice(1)
      const button = document.getElementById('follow')
      async function showFollow(tap) {
        const answer = await fetch('/sample/store/follow', { method: 'POST', body: new URLSearchParams(visitor + '&seller_id=${shop.id}&tap=' + tap) })
        const follows = await answer.json()
        button.textContent = follows ? '已关注' : '关注'
        button.classList.toggle('quiet', follows)
        button.hidden = false
      }
      button.addEventListener('click', () => showFollow('1'))
      if (/token=./.test(visitor)) showFollow('')
    `)}</script>`, storeStyle))
})

/** The store's page is in a frame without cookies, so it sends the user's token and the name of the world itself. */
site.post('/store/follow', async (c) => {
  const { token, world, seller_id, tap } = await c.req.parseBody<Record<string, string>>()
  return inWorld(world!, () => {
    const user = userOfToken(token!)
    const shop = suppliers.get(seller_id)
    return c.json(Boolean(user && shop && showFollow(user.id, shop, Boolean(tap))))
  })
})

const storeStyle = `
  body { padding: 52px 12px 32px; background: #f6f6f6 }
  header, article { display: flex; gap: 12px; padding: 12px; border-radius: 8px; background: white }
  header { flex-wrap: wrap }
  header h1 { margin: 0; font-size: 16px }
  header img { width: 56px; height: 56px; border-radius: 50% }
  header div { flex: 1 0 calc(100% - 68px) }
  header span { display: inline-block; margin: 0 4px 0 0; padding: 0 5px; border-radius: 3px; background: #fff0ee; color: #d81f06; font-size: 11px }
  header button { flex: 1 }
  h2 { margin: 16px 4px 8px }
  article { align-items: center; margin-top: 10px }
  article img { flex: none; width: 88px; height: 88px; border-radius: 6px; object-fit: cover }
  article div { display: grid; gap: 4px; min-width: 0 }
  article b { font-weight: 500; overflow-wrap: anywhere }
  article strong { color: #d81f06; font-size: 18px; font-weight: 600 }
`

export default site
