import { expect, it, vi } from 'vitest'
import { freightNetworkApi } from './freight-network'

const post = vi.hoisted(() => vi.fn())
vi.mock('./client', () => ({ client: { post } }))

it('sends only the filters that each kind of record supports, and no blank keyword', async () => {
  post.mockResolvedValue({ ok: true })
  const query = { page: 2, size: 10, param: [{ field: 'transNo', operation: '%' as const, value: '7', or_group: 'x' }, { field: 'waybillNo', value: '9' }], sort: [] }
  await freightNetworkApi.getOwnerWalletRecords('recharge-records', query)
  await freightNetworkApi.getOwnerWalletRecords('freight-records', query)
  await freightNetworkApi.getStatementPage({ pageNo: 1, pageSize: 20, keyword: '  ' })
  const sort = [{ field: 'createTime', order: 'DESC' }]
  const number = { field: 'transNo', operation: '%', value: '7' }
  expect(post.mock.calls.slice(-3).map(([path, body]) => [path, JSON.parse(JSON.stringify(body))])).toEqual([
    ['/zur-owner/wallet/v1/recharge-records/page', { page: 2, size: 10, param: [number], sort }],
    ['/zur-owner/wallet/v1/freight-records/page', { page: 2, size: 10, param: [number, { field: 'waybillNo', value: '9' }], sort }],
    ['/zur-owner/statement/page', { pageNo: 1, pageSize: 20 }],
  ])
})
