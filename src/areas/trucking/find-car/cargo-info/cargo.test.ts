import { describe, expect, it } from 'vitest'
import type { CargoForm } from './cargo'
import { findCargoProblem, FindCarPublishMode, toCargoInfo, toForm } from './cargo'
import { withName } from '@/utils/trucking/goods-names'

const { 网络货运: network, 找车: truckRequest } = FindCarPublishMode

const filled: CargoForm = {
  ...toForm(truckRequest, {}),
  goods_name: '块煤',
  preLoadMax: '30.5',
  private_source_flag: '否',
  settlement_time: '24小时以内',
  allowable_loss: '约150公斤',
  load_unload: '一天',
}

it('opens the form as it was left, with the terms of its own mode', () => {
  const cargo = toCargoInfo(filled, truckRequest)
  expect(cargo).toEqual({ goods_name: '块煤', load_price: '', unload_price: '', settlement_type: '转账打卡', settlement_time: '24小时以内', allowable_loss: 150, load_unload: '一天' })
  expect(toForm(truckRequest, cargo)).toMatchObject({ goods_name: '块煤', allowable_loss: '150' })
  expect(toForm(truckRequest, { allowable_loss: 0 }).allowable_loss).toBe('0')

  const load = toCargoInfo({ ...filled, settlement_type: '收货吨重' }, network)
  expect(load).toMatchObject({ private_source_flag: false, logistics_platform: 'Dravonet', codeSetKey: '0100', carModelCode: 'A', preLoadMax: '30.5' })
  expect(toForm(network, load)).toMatchObject({ settlement_type: '收货吨重', private_source_flag: '否' })
  expect(toForm(truckRequest, load).settlement_type).toBe('转账打卡')
  expect(toForm(network, {})).toMatchObject({ settlement_type: '按最小', private_source_flag: '' })
})

describe('a form is refused', () => {
  it.each<[Partial<CargoForm>, string, string?]>([
    [{ goods_name: '' }, '请输入货物名称'],
    [{ settlement_time: '' }, '请选择运费结算时间'],
    [{ allowable_loss: '' }, '请选择货损让'],
    [{ allowable_loss: '' }, '请填写货损让', '其他'],
    [{ allowable_loss: '面议' }, '请输入货损让数值'],
    [{ load_unload: '' }, '请选择装卸排队情况'],
    [{ load_unload: '' }, '请填写装卸排队情况', '其他'],
  ])('for a truck request with %j: %s', (fault, text, chosen) =>
    expect(findCargoProblem({ ...filled, ...fault }, truckRequest, chosen, chosen)?.message).toBe(text))

  it.each<[Partial<CargoForm>, string]>([
    ...['', '0', '1.234', '1e3', '5.'].map((preLoadMax): [Partial<CargoForm>, string] => [{ preLoadMax }, '预装最大吨数须为正数且最多两位小数']),
    [{ private_source_flag: '' }, '请选择私密货源'],
  ])('on the carriers\' platform with %j', (fault, text) =>
    expect(findCargoProblem({ ...filled, ...fault }, network)?.message).toBe(text))

  it('only if something is wrong', () =>
    expect([network, truckRequest].map(mode => findCargoProblem(filled, mode))).toEqual([undefined, undefined]))
})

it('keeps the latest names', () => {
  expect(withName(['a', 'b', 'c'], 'b', 3)).toEqual(['b', 'a', 'c'])
  expect(withName(['a', 'b', 'c'], 'd', 3)).toEqual(['d', 'a', 'b'])
})
