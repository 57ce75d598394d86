import type { Change } from '../changes.spec'
import type { App } from '../journey'
import { fillIn, fillInStore } from '../documents'

const count = async (app: App) => (await app.records('companies')).length

async function fillInDocuments(app: App) {
  await app.open('subPackages/mine-package/register/register-enterprise?pageFrom=goodsDetails')
  await fillIn(app, '企业')
  await app.top.getByRole('checkbox').click()
}

const certifications = async (app: App) => (await app.records('certifications')).filter(({ im_buy_company_id }) => im_buy_company_id === 2002).length

export default [
  { name: 'a company is registered', open: fillInDocuments, taps: ['注册'], path: '/buyer_company/add_buyer_company_register', count, done: '创建成功' },
  { name: 'a simple store is created', open: app => fillInStore(app, '企业'), taps: ['确认创建'], path: '/buyer_company/add_buyer_company_register', count, done: '切换成功！' },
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
