// Only a browser knows where the sample agreements are; elsewhere the page has nothing to show.
const origin = globalThis.location?.origin

export default [{ src: origin && `${origin}/sample/agreements/index3.html`, barTitle: '用户协议' }]
