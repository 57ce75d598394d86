import type { Change } from '../changes.spec'
import type { App } from '../journey'

const staffPage = 'pages/mine/store-staff-manage'
const count = async (app: App) => (await app.records('company members')).length

export async function fillInColleague(app: App) {
  await app.open(staffPage)
  await app.top.getByRole('button', { name: '添加员工' }).click()
  await app.top.getByPlaceholder('请输入员工手机号').fill('13800000002')
}

export default [
  { name: 'a staff member is added', open: fillInColleague, taps: ['添加员工', '添加'], path: '/customer_details/add_personnel', count, done: '添加成功' },
] satisfies Change[]
