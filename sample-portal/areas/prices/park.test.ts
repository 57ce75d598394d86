/*
 * Checks that goods offered for a park product come from its own yard, calling the endpoint that
 * importing boards registers.
 */
import { expect, it } from 'vitest'
import { findEndpoint } from '../../portal'
import { inWorld } from '../../records'
import { goods } from '../coal/goods'
import './boards'
import { parkProducts } from './park'

it('leads from every price of the park to goods of the same yard', () => inWorld('park', () => {
  const { endpoint } = findEndpoint('POST', '/lump_price/get_seller_goods_detail')!
  const foreign = parkProducts.all().filter(({ id, mine_id }) =>
    (endpoint.run({ body: { product_id: id } }) as any).data.some((one: any) => goods.get(one.id)!.mine_factory_id !== mine_id))
  // An empty park would pass the next check without testing anything.
  expect(parkProducts.all().length).toBeGreaterThan(20)
  expect(foreign).toEqual([])
}))
