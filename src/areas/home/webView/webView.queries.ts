// The app's own server has the sample agreements, and its address is only known in a browser. Elsewhere `src` stays empty.
const origin = globalThis.location?.origin

export default [{ src: origin && `${origin}/sample/agreements/index3.html`, barTitle: '用户协议' }]
