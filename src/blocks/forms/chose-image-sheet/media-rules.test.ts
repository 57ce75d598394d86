import { expect, it } from 'vitest'
import { findMediaProblem } from './media-rules'

const file = (width: number | undefined, height: number | undefined, size = 1000) => ({ path: '', name: '', size, width, height })

it.each([
  [1, file(160, 90), undefined],
  [1, file(1919, 1080), undefined],
  [1, file(100, 60), '图片比例应为16:9'],
  [2, file(1000, 1004), undefined],
  [2, file(1000, 1010), '图片比例应为1:1'],
  [3, file(1080, 1920), undefined],
  [3, file(160, 90), '图片比例应为9:16'],
  [4, file(90, 90), '图片比例应为横版'],
  [5, file(90, 90), '图片比例应为竖版'],
  [5, file(undefined, undefined), '图片无法识别，请重新选择'],
  [0, file(undefined, undefined), undefined],
])('shape %i of %o: %s', (ratio, picture, problem) =>
  expect(findMediaProblem([file(160, 90), picture].slice(ratio === 1 ? 0 : 1), { type: 'img', size: 5, ratio })).toBe(problem))

it('takes a file of exactly the limit, and refuses all when one is larger', () => {
  const megabyte = 1024 * 1024
  const rules = { type: 'video', size: 20, ratio: 4 }
  expect(findMediaProblem([file(16, 9, 20 * megabyte)], rules)).toBeUndefined()
  expect(findMediaProblem([file(16, 9), file(9, 16, 20 * megabyte + 1)], rules)).toBe('视频大小不能超过20M')
})
