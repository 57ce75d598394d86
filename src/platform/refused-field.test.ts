import { expect, it } from 'vitest'
import { findMeant } from './refused-field'

const labels = ['货物名称', '*运价', '手机号码：', '装货地（必填）', '详细地址', '地址', '吨', '所需车辆数', '请输入', '请输入反馈内容']

it.each([
  ['请输入货物名称', '货物名称'],
  ['货物名称最多 20 字', '货物名称'],
  ['运价须为正数', '*运价'],
  ['请输入正确的手机号', '手机号码：'],
  ['请选择装货地', '装货地（必填）'],
  ['请填写详细地址', '详细地址'],
  ['车辆数须为正整数', '所需车辆数'],
  ['请输入内容', '请输入反馈内容'],
  ['运价已修改', undefined],
  ['请先登录', undefined],
  ['请输入', undefined],
])('%s: %s', (text, label) => expect(labels[findMeant(text, labels)]).toBe(label))
