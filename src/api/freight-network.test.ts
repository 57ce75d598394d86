import { expect, it, vi } from 'vitest'
import { freightNetworkApi } from './freight-network'

const post = vi.hoisted(() => vi.fn())
vi.mock('./client', () => ({ client: { post } }))

it('stops waiting for the wallet and for statements after 20 seconds', async () => {
  vi.useFakeTimers()
  post.mockReturnValue(new Promise(() => {}))
  const failures = Promise.allSettled([freightNetworkApi.withdrawOwnerWallet(1, '20.5'), freightNetworkApi.prepareStatementReapply(3)])
  await vi.advanceTimersByTimeAsync(20_000)
  expect((await failures).map(one => one.status === 'rejected' && one.reason.message)).toEqual(['请求超时，请查看明细核实', '请求超时，请查询原申请结果'])

  post.mockResolvedValue({ ok: true })
  expect(await freightNetworkApi.getOwnerWalletSummary()).toEqual({ ok: true })
  expect(vi.getTimerCount()).toBe(0)
  vi.useRealTimers()
})

it('sends no other filters than the records know, and no blank keyword', async () => {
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
