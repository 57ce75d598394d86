import { Hono } from 'hono'
import { html, raw } from 'hono/html'
import { icon, iconShapes } from '../../web/icons'
import script from '../../web/player.js?raw'
import style from '../../web/player.css?raw'

const site = new Hono()

/** The share site's video player. The part of the address after "#" says which list it plays. */
site.get('/player', c => c.html(html`<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, viewport-fit=cover">
<title>看煤</title>
<style>${raw(style)}</style>
${iconShapes}
<button id="back" type="button" aria-label="返回">${icon('back')}</button>
<main></main>
<script>${raw(script)}</script>
</html>`))

export default site
