/*
 * Serves a full-screen map page together with the Leaflet script and style sheet it needs. For
 * each page request pins gathers the mines, parks and stations, and the list is written into the
 * page's script, which draws one layer per kind. Tapping a pin fills the card at the bottom; its
 * buttons, like back and locate, post a message to the surrounding app, which does the actual
 * work. The position asked for comes back through receiveLocation, called directly or by a message
 * from the parent window.
 */
import { readFile } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { icon } from '../../web/icons'
import { webPage } from '../../web/page'
import { parks, stations } from '../coal/coal-sources'
import { goods } from '../coal/goods'
import { mines } from '../coal/mines'

/**
 * These routes leave out the /sample prefix that the page uses for its own script and style, so
 * the site has to be mounted under that path.
 */
const site = new Hono()

/**
 * An ES module has no require of its own. Resolving the package this way finds the file wherever
 * Leaflet is installed.
 */
const leaflet = createRequire(import.meta.url).resolve('leaflet/dist/leaflet.js')

site.get('/coal-map/:file', async (c) => {
  // The requested name only chooses between two fixed files and is never made part of a path:
  // leaflet.css gives the style sheet, any other name the script.
  const isStyle = c.req.param('file') === 'leaflet.css'
  // The style sheet lies beside the script, so swapping the ending js for css is enough; the $
  // leaves other parts of the path alone. Browsers may keep either file for a day, which is 86,400
  // seconds.
  return c.body(await readFile(isStyle ? leaflet.replace(/js$/, 'css') : leaflet, 'utf8'), 200, { 'content-type': isStyle ? 'text/css' : 'text/javascript', 'cache-control': 'max-age=86400' })
})

/**
 * What a mine, park or station must have in common to become a pin.
 */
interface Shown { id: number; name: string; short_name: string; address: string; latitude: number; longitude: number }

/** The kinds of places on the map, and their colours. */
const kinds = { 煤矿: '#d81f06', 园区: '#3051e1', 站台: '#00a159' }

/**
 * Called while the page is being built, so a change in goods or prices shows up the next time the
 * map is opened.
 */
function pins() {
  // Filtered once here instead of again for each mine.
  const offered = goods.where(one => Boolean(one.goods_state))
  // Given a kind, this returns the function that map applies to each place. The kind is checked
  // before producer_id is compared, because a park or station could share its id with a mine and
  // would then show that mine's goods. A mine gets its first three goods in stored order; the
  // others get an empty list, since the page loops over goods for every pin.
  const pin = (type: keyof typeof kinds) => ({ id, short_name, address, latitude, longitude }: Shown) => ({
    type,
    id,
    name: short_name,
    address,
    latitude,
    longitude,
    goods: type === '煤矿'
      ? offered.filter(one => one.producer_id === id).slice(0, 3).map(one => ({ id: one.id, name: one.goods_show_name, price: one.goods_price }))
      : [],
  })
  // The page embeds this list as JSON in an inline script, with each < written as an escape, so a
  // closing script tag inside a name can't end the script early.
  return [...mines.all().map(pin('煤矿')), ...parks.all().map(pin('园区')), ...stations.all().map(pin('站台'))]
}

/** A map of the mines, parks and stations. It sends messages to the app around it, for example to open a page. */
site.on('GET', ['/coal-map', '/coal-map/'], c => c.html(webPage('煤源地图', html`
  <link rel="stylesheet" href="/sample/coal-map/leaflet.css">
  <script src="/sample/coal-map/leaflet.js"></script>
  <div id="map"></div>
  <nav>
    <button id="back" aria-label="返回">${icon('back')}</button>
    ${Object.entries(kinds).map(([kind, colour]) => html`<button class="kind" data-kind="${kind}" aria-pressed="true"><i style="background: ${colour}"></i>${kind}</button>`)}
  </nav>
  <button id="locate">我的位置</button>
  <section id="card" hidden></section>
  <script>${raw(`
    const kinds = ${JSON.stringify(kinds)}
    const pins = ${JSON.stringify(pins()).replaceAll('<', '\\u003c')}
    const tell = message => parent.postMessage(message, '*')
    const map = L.map('map', { zoomControl: false, attributionControl: false, minZoom: 4, maxZoom: 18 }).setView([39.4, 110], 8)
    L.tileLayer('/sample/tiles/{z}/{x}/{y}.svg', { maxZoom: 18 }).addTo(map)

    const layers = Object.fromEntries(Object.keys(kinds).map(kind => [kind, L.layerGroup().addTo(map)]))
    for (const pin of pins)
      L.circleMarker([pin.latitude, pin.longitude], { radius: 9, color: 'white', weight: 2, fillColor: kinds[pin.type], fillOpacity: 1, bubblingMouseEvents: false })
        .bindTooltip(pin.name).on('click', () => show(pin)).addTo(layers[pin.type])

    const card = document.getElementById('card')
    const add = (parent, name, text, tap) => {
      const element = parent.appendChild(document.createElement(name))
      element.textContent = text
      if (tap)
        element.onclick = tap
      return element
    }
    function show(pin) {
      card.hidden = false
      card.replaceChildren()
      add(card, 'h2', pin.name)
      add(card, 'p', pin.address)
      for (const one of pin.goods)
        add(card, 'a', one.name + '  ¥' + one.price, () => tell({ type: 'navigateToGoodsDetails', id: one.id }))
      const ways = add(card, 'div', '')
      add(ways, 'button', '查看详情', () => tell({ type: pin.type, detailed_id: pin.id }))
      add(ways, 'button', '导航', () => tell({ type: 'locationMap', payload: { latitude: pin.latitude, longitude: pin.longitude, name: pin.name } }))
    }
    map.on('click', () => card.hidden = true)

    document.getElementById('back').onclick = () => tell({ type: 'navigateBack' })
    for (const button of document.querySelectorAll('.kind'))
      button.onclick = () => {
        const isOn = button.getAttribute('aria-pressed') !== 'true'
        button.setAttribute('aria-pressed', isOn)
        map[isOn ? 'addLayer' : 'removeLayer'](layers[button.dataset.kind])
      }

    document.getElementById('locate').onclick = () => tell({ type: 'getCurrentLocation' })
    window.receiveLocation = ({ success, latitude, longitude, error }) => {
      if (!success)
        return alert(error)
      L.circleMarker([latitude, longitude], { radius: 8, color: 'white', weight: 3, fillColor: '#1a73e8', fillOpacity: 1 }).bindTooltip('我的位置').addTo(map)
      map.setView([latitude, longitude], 11)
    }
    addEventListener('message', ({ source, data }) => source === parent && data?.name === 'receiveLocation' && window.receiveLocation(data.data))
  `)}</script>`, mapStyle)))

/**
 * The handler reads this when a request arrives, after the module has loaded, so it may stand
 * below its use. The fixed map fills the window, which gives Leaflet a container with a height.
 * The buttons lie above the map at 1000 and the card above them at 1001. The locate button starts
 * at 64px, just under the row of buttons: 12 for the margin, 44 for their height and 8 for the
 * gap.
 */
const mapStyle = `
  body { max-width: none; padding: 0 }
  #map { position: fixed; inset: 0; background: #f3f1ea }
  nav { position: fixed; z-index: 1000; top: calc(12px + env(safe-area-inset-top, 0px)); left: 12px; right: 12px; display: flex; gap: 8px }
  nav button, #locate { min-height: 44px; padding: 0 14px; background: white; color: #333; box-shadow: 0 2px 8px rgb(0 0 0 / 18%); line-height: 44px }
  #back { padding: 0 9px; font-size: 26px }
  nav i { display: inline-block; width: 10px; height: 10px; margin-right: 6px; border-radius: 50% }
  path:focus { outline: none }
  .kind[aria-pressed="false"] { opacity: .5 }
  #locate { position: fixed; z-index: 1000; top: calc(64px + env(safe-area-inset-top, 0px)); right: 12px }
  #card { position: fixed; z-index: 1001; right: 0; bottom: 0; left: 0; padding: 16px; border-radius: 16px 16px 0 0; background: white; box-shadow: 0 -4px 16px rgb(0 0 0 / 12%) }
  #card h2 { margin: 0 }
  #card a { display: block; padding: 8px 0; border-top: 1px solid #eee; color: #3051e1 }
  #card div { display: flex; gap: 12px; margin-top: 8px }
  #card div button { flex: 1 }
`

export default site
