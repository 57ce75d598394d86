/** What to try on a page with a list. Its tabs and filters needn't be named: they are found and tried automatically. */
export interface List {
  /** A text by which a search finds at least one row. */
  word?: string
  /** Texts of a card that the page behind it must show as well. The first card is only tapped if there is no other. */
  alsoOnDetailPage?: RegExp[]
  /** The text to tap in the card, when a tap elsewhere doesn't open the page. */
  tap?: string | RegExp
  /** A time at which the list has rows, when it starts with those of the current month. */
  at?: string
}

const price = /¥[\d.]+/
const goods: List = { alsoOnDetailPage: [/.{5} \d+大卡/, price] }
const line = /^.*/
/** The size of the coal, which is followed by the way of loading in brackets. */
const size = /.+(?=\(..\)$)/m

/** Every page with a list, by its route. */
export const lists: Record<string, List | undefined> = {
  'pages/index/index': goods,
  'pages/rexiao/rexiao': goods,
  'subPackages/mine-package/SearchCoal/search-result': { alsoOnDetailPage: [line] },
  'subPackages/mine-package/SearchCoal/index': { word: '砺尔', alsoOnDetailPage: [/.+煤矿$/m] },
  'subPackages/mine-package/SearchCoal/park-detail': { word: '岱源', alsoOnDetailPage: [line] },
  'subPackages/mine-package/search/search': goods,
  'subPackages/mine-package/search/mall': { alsoOnDetailPage: [line, price] },
  'subPackages/mine-package/search/search-result': { alsoOnDetailPage: [line] },
  'subPackages/mine-package/group-good-coal/index': goods,
  'subPackages/mine-package/ai-search/search-result': goods,
  'subPackages/package-three/find-good-coal/index': { ...goods, word: '砺干' },
  'subPackages/package-four/store/index': goods,
  'subPackages/package-four/honest-merchant/honest-merchant': { alsoOnDetailPage: [line, price] },
  'pages/quotation/quotation': goods,
  'pages/quotation/pulverized-coal': { word: '仁朔', alsoOnDetailPage: [/^.+(?=煤矿)/, /\d{4}(?=kCal)/] },
  'pages/quotation/seed-coal': { word: '仁朔', alsoOnDetailPage: [/\d{4}(?=kCal)/, /预估运费¥\d+/] },
  'pages/quotation/park': { alsoOnDetailPage: [size] },
  'pages/quotation/park-seed': { alsoOnDetailPage: [size] },
  'pages/quotation/lump-coal': { word: '兰布', alsoOnDetailPage: [price], tap: '查看走势' },
  'pages/quotation/freight': {},
  'subPackages/mine-package/freight/index': {},
  'subPackages/package-two/quotation/xinJiang': {},
  'subPackages/mine-package/evaluation-center/index': goods,
  'subPackages/mine-package/payment-success/payment-success': goods,
  'subPackages/mine-package/order/order': goods,
  'subPackages/package-four/contract-management/contract-management': { word: '禾嶂', alsoOnDetailPage: [/HT\d+/], tap: '查看详情' },
  'subPackages/package-four/contract-management/contract-management-buyer': { word: '朔澜', alsoOnDetailPage: [/HT\d+/], tap: '查看详情' },
  'subPackages/package-four/waybill-management/waybill-management-buyer': { word: '朔澜', alsoOnDetailPage: [/YD\d+/], tap: '查看详情' },
  'subPackages/package-four/waybill-management/waybill-management': { word: '朗砺', alsoOnDetailPage: [/YD\d+/], tap: '查看详情' },
  'subPackages/package-four/settlement-management/settlement-management-seller': { word: '朗砺' },
  'subPackages/package-four/settlement-management/settlement-management-buyer': { word: '朔澜', alsoOnDetailPage: [/¥\d{4,}/], tap: '确认结算' },
  'subPackages/package-four/delivery-plan/list': { word: '莫林', alsoOnDetailPage: [/FH\d+/], tap: '查看详情' },
  'subPackages/package-four/delivery-plan/list-buyer': { word: '汾塬', alsoOnDetailPage: [/¥\d{5,}/], tap: '确认' },
  'subPackages/package-four/coal-trade-order/index': { alsoOnDetailPage: [/HT\d+/], tap: '查看详情' },
  'subPackages/mine-package/lookfor-car/shunt': { word: 'B60' },
  'subPackages/package-four/logistics-order/index': { word: '曹妃甸', alsoOnDetailPage: [/\d+元\/吨/], tap: '调车详情' },
  'subPackages/freight-network/payment-settlement/index': {},
  'subPackages/freight-network/lookfor-car-list/lookfor-car-list': { alsoOnDetailPage: [/河北.+/] },
  'subPackages/freight-network/source-goods/source-goods': { word: '妃甸' },
  'subPackages/freight-network/waybill-sign/index': { word: '曹妃', alsoOnDetailPage: [/ZUR\d+/] },
  'subPackages/freight-network/waybill-management/waybill-management': { word: '曹妃', alsoOnDetailPage: [/\d{5}$/m] },
  'subPackages/freight-network/invoice/index': { word: '2002' },
  'subPackages/freight-network/wallet/freight': { word: 'YF2027', at: '2027-03-20 10:00:00' },
  'subPackages/freight-network/wallet/recharge': { word: 'CZ0164' },
  'subPackages/freight-network/wallet/withdrawal-records': { word: 'TX3149' },
  'subPackages/package-three/coal-blending-new/ai-calculator': { alsoOnDetailPage: [/\d{4}$/m] },
  'subPackages/package-three/coal-blending-new/platform-coal-source': { word: '尔屹' },
  'subPackages/package-two/creditAccount/creditAccount': {},
  'pages/mine/attention': { alsoOnDetailPage: [price] },
  'pages/mine/collection': goods,
  'subPackages/mine-package/switchStore/switchStore': { word: '嶂能' },
  'subPackages/mine-package/feedback/feedback-list': { alsoOnDetailPage: [/.+？/] },
  'pages/look-for/look-for': { word: '兴县', alsoOnDetailPage: [/.{12}。/], tap: /。/ },
  'pages/look-for/lookfor-fans': {},
  'pages/look-for-user/look-for-user': { alsoOnDetailPage: [/.{12}。/], tap: /。/ },
  'pages/previewVideo/infoVideo/video-list': { word: '苏布', alsoOnDetailPage: [line] },
  'subPackages/mine-package/coalInformation/index': { word: '块煤', alsoOnDetailPage: [/.{6}$/m] },
  'subPackages/mine-package/coalInformation/policy-list': { word: '煤炭', alsoOnDetailPage: [line] },
  'subPackages/mine-package/coalInformation/news-list': { word: '大风', alsoOnDetailPage: [/.{6}$/m] },
  'subPackages/mine-package/coalInformation/market-list': { word: '块煤', alsoOnDetailPage: [line] },
  'subPackages/mine-package/coalInformation/forecast-list': { word: '日报', alsoOnDetailPage: [line] },
  'subPackages/package-two/analyst/analyst': { alsoOnDetailPage: [line] },

  // These lists aren't tried, since most of them have neither a search nor filters.
  'subPackages/mine-package/compensate/index': undefined,
  'subPackages/package-two/analyst/user': undefined,
  'pages/mine/store-staff-manage': undefined,
  'subPackages/freight-network/contract-management/contract-management': undefined,
  'subPackages/freight-network/invoice-header/invoice-header': undefined,
  'subPackages/freight-network/wallet/bank-cards': undefined,
  'subPackages/mine-package/order/order-detail-list': undefined,
  'subPackages/mine-package/order/order-evaluation-all': undefined,
  'subPackages/mine-package/order/order-invalid-evaluation-all': undefined,
  'subPackages/mine-package/order/pay': undefined,
  'subPackages/mine-package/shipping-address/shipping-address': undefined,
  'subPackages/package-four/customer-management/customer-management': undefined,
  'subPackages/package-three/coal-blending-new/choose-coal-source': undefined,
  'subPackages/package-three/coal-blending-new/demand': undefined,
  'subPackages/package-three/my-rights/my-rights': undefined,
  'subPackages/package-two/contract-template/contract-template': undefined,
  'subPackages/package-two/store/store-follow-list': undefined,
}
