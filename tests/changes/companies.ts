import type { Change } from '../changes.spec'
import type { App } from '../journey'
import { chooseRegion, fillIn } from '../papers'

const count = async (app: App) => (await app.records('companies')).length

async function fillInPapers(app: App) {
  await app.open('subPackages/mine-package/register/register-enterprise?pageFrom=goodsDetails')
  await fillIn(app, '企业')
  await app.top.getByRole('checkbox').click()
}

async function fillInStore(app: App) {
  await app.open('subPackages/mine-package/simple-register/simple-register?self_support=企业')
  await app.top.getByPlaceholder('请输入地区名+店名').fill('东胜暖冬煤业')
  await app.top.getByPlaceholder('请输入', { exact: true }).fill('郝春生')
  await chooseRegion(app)
  await app.top.getByPlaceholder('请输入详细经营地址').fill('煤炭物流园A区1号')
  await app.top.getByRole('checkbox').click()
}

const certifications = async (app: App) => (await app.records('certifications')).filter(({ im_buy_company_id }) => im_buy_company_id === 2002).length

export default [
  { name: 'a company is registered', open: fillInPapers, taps: ['注册'], path: '/buyer_company/add_buyer_company_register', count, done: '创建成功' },
  { name: 'a simple store is created', open: fillInStore, taps: ['确认创建'], path: '/buyer_company/add_buyer_company_register', count, done: '切换成功！' },
  {
    name: 'a certification is ordered',
    phone: '13800000002',
    open: app => app.open('pages/certified-enterprise/certified-enterprise'),
    taps: ['下一步'],
    path: '/buyer_company_vip/create_vip_order',
    count: certifications,
    done: app => app.top.getByText('Kalvora收银台'),
  },
] satisfies Change[]
