import { html, raw } from 'hono/html'

type Content = ReturnType<typeof html>

/** A web page of the sample back end. */
export const webPage = (title: string, content: Content, style = '') => html`<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, viewport-fit=cover">
<title>${title}</title>
<style>
  * { box-sizing: border-box }
  body { max-width: 640px; margin: 0 auto; padding: 20px 16px 48px; background: white; color: #333; font: 14px/1.7 -apple-system, "PingFang SC", "Noto Sans CJK SC", "Microsoft YaHei", sans-serif }
  h1 { margin: 0 0 8px; font-size: 20px; font-weight: 600; line-height: 1.4; overflow-wrap: anywhere }
  h2 { margin: 24px 0 4px; font-size: 16px; font-weight: 600 }
  p { margin: 0 0 8px }
  small { color: #666; font-size: 12px }
  button, .button { display: inline-block; min-height: 44px; padding: 0 20px; border: 0; border-radius: 22px; background: linear-gradient(90deg, #d85706, #d81f06); color: white; font: inherit; line-height: 44px; text-decoration: none }
  .quiet { border: 1px solid #ccc; background: white; color: #666; line-height: 42px }
  .icon { width: 1em; height: 1em; fill: currentcolor; vertical-align: middle }
  ${raw(style)}
</style>
${content}
</html>`
