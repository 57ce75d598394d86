/*
 * Describes the goods to the control panel: how each row is titled and summed up, and which
 * actions change its sale state, merchant or stock in place.
 */
import { control } from '../../control'
import { goods } from './goods'

// 改库存 turns text that isn't a number, and negative amounts, into 0.
control('商品', {
  rows: () => goods.all(),
  title: one => `${one.id} ${one.goods_show_name}`,
  state: one => `￥${one.goods_price}，${one.settlement_mode}，库存${Math.round(one.stock)}${one.goods_state ? '' : '，已下架'}`,
  actions: {
    下架: { when: one => one.goods_state, run: one => one.goods_state = false },
    上架: { when: one => !one.goods_state, run: one => one.goods_state = true },
    换商家: { when: one => Boolean(one.supplier_id), question: '商家编号', run: (one, id) => one.supplier_id = Number(id) },
    改库存: { question: '库存（吨或张）', run: (one, text) => one.stock = Math.max(0, Number(text) || 0) },
  },
})
