export default [{}]
export const phone = '13800000004'
