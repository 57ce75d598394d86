// The sample agreements lie at the address of the app itself, which is only known in a browser. Elsewhere the page has nothing to show.
const origin = globalThis.location?.origin

export default [{ src: origin && `${origin}/sample/agreements/index3.html`, barTitle: '用户协议' }]
