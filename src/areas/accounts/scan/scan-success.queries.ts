/**
 * Exports one set of query parameters: an `id` and a `msg`.
 */
export default [{ id: 'KV2026-0001', msg: '30天报价会员,领取后即可查看全部煤矿报价' }]
