import type { Problem } from '@/platform/problems'
import { firstProblem } from '@/platform/problems'

/** What is wrong with a user's name; undefined if it is valid. */
export const findNameProblem = (name: string): Problem | undefined => firstProblem([
  [!name.trim(), '用户名不能为空', '用户名'],
  [!/^[a-z\d\u4E00-\u9FA5]+$/i.test(name), '不能含有特殊字符', '用户名'],
])

/** "138 0000 0003". Only numbers with eleven digits are grouped. */
export function groupPhone(phone: string | number): string {
  const text = String(phone).replace(/\s/g, '')
  return /^\d{11}$/.test(text) ? text.replace(/^(\d{3})(\d{4})/, '$1 $2 ') : text
}
