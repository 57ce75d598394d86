/*
 * Checks the order in which a post's problems are reported, and what makes a draft worth keeping.
 */
import { expect, it } from 'vitest'
import { findPostProblem, isWorthKeeping, newPost } from './post-form'

/**
 * Each row fills in a field and names the next problem. '四九块' has only 3 characters, '神木四九块' has
 * the required 5.
 */
const steps = [
  [{ title: '四九块' }, '标题至少5个字'],
  [{ title: '神木四九块' }, '请选择分类标签'],
  [{ article_type: '供煤' }, '请输入联系人'],
  [{ contacts_name: '周启明' }, '请输入联系方式'],
  [{ contacts_phone: '12345678901' }, '手机号格式错误'],
  [{ contacts_phone: '13800000003' }, '请输入内容'],
  [{ content: '热值5800' }, '请上传图片或者视频'],
  [{ imageLikeComments: [{ url: 'https://media.kalvora.example/a.jpg' }] }, undefined],
] as const

it('tells what is missing one after the other, in the order of the form', () => {
  const form = newPost()
  expect(findPostProblem(form)?.message).toBe('请输入标题')
  // `Object.assign` changes the same form each time, so every row builds on those before it.
  for (const [filled, problem] of steps)
    expect(findPostProblem(Object.assign(form, filled))?.message).toBe(problem)
})

it('keeps no draft of a label alone', () => {
  expect(isWorthKeeping({ ...newPost(), article_type: '供煤' })).toBe(false)
  expect(isWorthKeeping({ ...newPost(), contacts_phone: '1' })).toBe(true)
})
