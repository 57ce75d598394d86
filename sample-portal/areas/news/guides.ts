import type { CompensationCase, EquityItem, PlatformContract, ProductExplain } from '@/api/records/guides'
import { day } from '../../clock'
import { documents } from '../../documents'
import { claims, serviceClaims } from '../../drawings/claims'
import { answer, get, pageOf, post, refuse, visitor } from '../../portal'
import { collection } from '../../records'

const questions: [question: string, answer: string][] = [
  ['怎么下单买煤？', '在商品页选好规格和车数，点“立即下单”，商家确认后录入车牌、支付定金，车辆即可到矿排队装车。'],
  ['定金是多少，能退吗？', '定金按车收取，金额在下单页写明。商家未装车前取消订单，定金原路退回。'],
  ['一票和两票有什么区别？', '一票是不含税价，两票是含税价。企业采购选两票，个人用煤选一票。'],
  ['怎样看今天的煤价？', '每天早上8:30更新。打开“行情报价”，按煤种、矿区和热值筛选，点星标关注常买的煤矿。'],
  ['装车后在哪里看车？', '订单详情里点“查看物流”，可以看到车辆位置、预计到达时间和装车过磅单。'],
  ['到货重量不够怎么办？', '先在地磅过磅拍照，在明细单里确认收货并上传磅单，超出约定亏吨的部分按合同赔付。'],
  ['煤质和说的不一样怎么办？', '收货24小时内联系售后，保留煤样。平台安排复检，热值不足按卡退差价。'],
  ['会员有什么用？', '会员可以查看全部煤矿的到厂价、价格走势和实时路况，下单还有专属优惠券。'],
]

const coals: [kind: string, grade: string, text: string][] = [
  ['精煤', '优等精煤', '热值6000大卡以上，灰分低于8%，块形完整，火苗高，适合家庭取暖和餐饮炉灶。'],
  ['精煤', '一等精煤', '热值5700大卡以上，灰分低于10%，耐烧，适合小型锅炉。'],
  ['二精煤', '优等二精煤', '热值5500大卡以上，含少量矸石，性价比高，适合烤房和养殖。'],
  ['二精煤', '一等二精煤', '热值5200大卡以上，适合工业锅炉掺烧。'],
  ['煨煤', '优等煨煤', '热值5000大卡左右，火力柔和持久，适合夜间封火。'],
]

const still = (name: string) => ({ content: `video/${name}.jpg`, audio_content: `video/${name}.mp4` })

const explained = collection<ProductExplain & { id: number }>('guide articles', () => [
  ...questions.map(([title_one, text], i) => ({
    id: 1 + i,
    type: '产品' as const,
    title_one,
    ...i < 5 ? still(`guide-yard-${i + 1}`) : {},
    rich_text: `<p>${text}</p><p>还有疑问，请拨打页面下方的区域电话，或在“联系我们”里找到专属客服。</p>`,
    sort_num: i + 1,
  })),
  ...coals.map(([title_one, title_two, text], i) => ({
    id: 101 + i,
    type: '质量体系' as const,
    title_one,
    title_two,
    content: `coal/lump-60-${101 + i}.jpg`,
    audio_content: i === 3 ? '' : `video/fire-test-${i + 1}.mp4`,
    rich_text: `<p>${text}</p>`,
    sort_num: i + 1,
  })),
])

post('/product_explain/get_product_explain_list', visitor(({ body }) => pageOf(explained.all(), body)))

const equities: EquityItem[] = [
  { safeguard_type: '质量保障', case_picture: 'poster/promise-quality.jpg' },
  { safeguard_type: '价格保障', case_picture: 'poster/rebate-price.jpg' },
  { safeguard_type: '交易流程', case_picture: 'poster/steps-trade.jpg' },
  { safeguard_type: '商家承诺', case_picture: 'poster/strengths-merchant.jpg' },
  { safeguard_type: '售后赔付', case_picture: 'poster/promise-claims.jpg' },
]
post('/equity/get_equity_list_all', visitor(() => answer(equities)))

const cases = collection<CompensationCase & { id: number }>('compensation cases', () => claims.map((_, i) => ({
  id: 1 + i,
  case_picture: `claim/${1 + i}.jpg`,
  labels: i < serviceClaims ? '服务类' as const : '煤质类' as const,
  create_time: `${day(-9 * i - 3)} 10:00:00`,
})))
post('/case/get_case_list', visitor(({ body }) => pageOf(cases.all(), body)))

const clauses = [
  '甲方（卖方）：____________________    乙方（买方）：____________________',
  '第一条　标的：煤种、粒度、数量以本合同附件订单为准，允许溢短装百分之五。',
  '第二条　质量：以装车点第三方化验报告为准；收到基低位热值每低100大卡，单价相应扣减。',
  '第三条　价格与结算：按实际过磅吨位结算，磅差在千分之三以内互不追究。',
  '第四条　交货：买方车辆凭派车单到指定场地装车，卖方应在车辆到场后24小时内装车。',
  '第五条　违约责任：任何一方不履行约定，应赔偿对方因此受到的实际损失。',
  '第六条　争议解决：协商不成的，向合同签订地人民法院起诉。',
]
const templates = ['块煤买卖合同.pdf', '煤炭采购框架协议.docx', '公路运输合同.pdf', '代发代收委托书.docx', '煤质争议处理协议.pdf']
templates.forEach((name, i) => documents.set(`contract/template-${i + 1}.${name.split('.')[1]}`, [name.split('.')[0]!, ...clauses]))

const contracts = collection<PlatformContract & { id: number; down_count?: number }>('contract templates', () => templates.map((name, i) => ({
  id: 1 + i,
  contract_name: name.split('.')[0]!,
  contract_url: `contract/template-${i + 1}.${name.split('.')[1]}`,
  down_count: i === 4 ? undefined : 1280 - i * 240,
  contract_sort: i + 1,
})))

post('/platform_contract/get_platform_contract_page', visitor(({ body }) => pageOf(contracts.all(), body)))
get('/platform_contract/update_contract_down_count', visitor(({ query }) => {
  const contract = contracts.get(query.id)
  if (!contract)
    return refuse('模版不存在')
  contract.down_count = (contract.down_count ?? 0) + 1
  return answer()
}))
