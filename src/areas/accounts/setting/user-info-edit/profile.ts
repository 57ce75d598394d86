/** What is wrong with a user's name; nothing when it can be taken. */
export function findNameProblem(name: string): string | undefined {
  if (!name.trim())
    return '用户名不能为空'
  return /^[a-z\d\u4E00-\u9FA5]+$/i.test(name) ? undefined : '不能含有特殊字符'
}

/** "138 0000 0003"; anything but eleven digits stays as it is. */
export function groupPhone(phone: string | number): string {
  const text = String(phone).replace(/\s/g, '')
  return /^\d{11}$/.test(text) ? text.replace(/^(\d{3})(\d{4})/, '$1 $2 ') : text
}
