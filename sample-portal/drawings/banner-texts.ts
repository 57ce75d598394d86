/** The texts on the banners. The path of a banner's picture contains its key: "banner/winter-lump.jpg". */
export interface BannerText {
  /**
   * A space divides the title into two rows, the second slightly smaller and in the glint colour.
   * banner() draws the first two pieces, so a third would not appear.
   */
  title: string
  /**
   * The small text under the title. It is drawn as one row, spaces included, and isn't wrapped.
   */
  line: string
  /** The photograph or drawing on the banner. */
  scene: 'heap' | 'mine' | 'truck' | 'loader' | 'yard' | 'chart' | 'map' | 'fire' | 'laboratory' | 'people'
  /**
   * Picks the three colours in banners.ts; a new tone needs an entry there.
   */
  tone: 'red' | 'ember' | 'night' | 'steel' | 'gold' | 'pine'
  /**
   * Fixes the size of the picture: wide 702 × 240, high 702 × 280, tall 340 × 432, page 702 × 470.
   */
  shape: 'wide' | 'high' | 'tall' | 'page'
}

/**
 * One helper for each shape, so that an entry names its shape by the function it calls.
 */
const wide = (title: string, line: string, scene: BannerText['scene'], tone: BannerText['tone']): BannerText => ({ title, line, scene, tone, shape: 'wide' })
const high = (title: string, line: string, scene: BannerText['scene'], tone: BannerText['tone']): BannerText => ({ title, line, scene, tone, shape: 'high' })
/**
 * Keep these titles free of spaces: the small line stands 40 below the title, where a second row,
 * 58 below, would run into it.
 */
const tall = (title: string, line: string, scene: BannerText['scene'], tone: BannerText['tone']): BannerText => ({ title, line, scene, tone, shape: 'tall' })
const page = (title: string, line: string, scene: BannerText['scene'], tone: BannerText['tone']): BannerText => ({ title, line, scene, tone, shape: 'page' })

/**
 * "satisfies" checks the entries but keeps their literal keys, which BannerName needs.
 */
export const bannerTexts = {
  'winter-lump': wide('冬储块煤 源头直供', '矿口装车 · 保价保质', 'heap', 'red'),
  'daily-price': wide('每日煤价 早八点半更新', '近200家煤矿 一手报价', 'chart', 'night'),
  'group-buy': wide('拼团好煤 越拼越省', '每吨直降 限量车数', 'truck', 'ember'),
  'blending': wide('智能配煤 一算就准', '热值硫分 成本最低', 'laboratory', 'steel'),
  'community': wide('找煤找车 上煤友圈', '供求信息 实时发布', 'people', 'gold'),
  'safety': wide('安全生产 平安过冬', '进矿佩戴安全帽 限速15公里', 'mine', 'pine'),

  'membership': tall('会员权益', '报价全看 走势全懂', 'chart', 'night'),
  'live-traffic': tall('车流实况', '排队多久 出门先看', 'truck', 'steel'),
  'telephone': tall('电话订购', '专人找煤 当天装车', 'people', 'red'),
  'fire-test': tall('现场试烧', '火力好坏 眼见为实', 'fire', 'ember'),

  'hot-selling': wide('热销好煤', '平台推荐 天天更新', 'heap', 'red'),
  'hot-seed': wide('热销籽煤 火旺耐烧', '二五籽 三六籽 当天装车', 'fire', 'ember'),
  'hot-powder': wide('电厂粉煤 足卡低硫', '批量采购 专属议价', 'loader', 'night'),
  'hot-coking': wide('山西焦煤 精洗低灰', '主焦 肥煤 现货', 'yard', 'steel'),

  'merchant-traffic': page('千万煤友 精准客源', '入驻即享首页推荐', 'people', 'red'),
  'merchant-guarantee': page('担保交易 货款无忧', '平台监管 售后先行赔付', 'laboratory', 'steel'),
  'merchant-tools': page('一站管理 手机开店', '报价 订单 物流 结算', 'chart', 'night'),

  'find-mines': wide('查煤矿 看产能看煤质', '矿区地图 一键导航', 'mine', 'pine'),
  'find-yards': wide('诚信煤厂 实地认证', '设备 煤种 装车费 全公开', 'yard', 'steel'),
  'circle-supply': high('有煤发布 有煤来找', '万名煤友在线', 'heap', 'gold'),
  'circle-truck': high('回程车 顺路拉煤', '司机 货主 直接谈', 'truck', 'steel'),
  'news-market': wide('煤市早参 五分钟看懂', '政策 行情 港口 下游', 'chart', 'night'),
  'news-policy': wide('长协新政 一文读懂', '采购成本怎么变', 'mine', 'red'),
  'analysts': wide('金牌分析师 在线答疑', '二十年煤市经验', 'people', 'gold'),
  'analyst-outlook': wide('后市展望 每周一讲', '库存 日耗 运力', 'chart', 'steel'),
  'strength-yard': page('百万吨储配基地', '全封闭煤棚 自动化装车', 'yard', 'steel'),
  'strength-laboratory': page('自有化验中心', '两小时出报告', 'laboratory', 'night'),
  'strength-fleet': page('三千车队随时待命', '矿区到厂 全程可视', 'truck', 'red'),
} satisfies Record<string, BannerText>

/**
 * With a plain Record<string, BannerText> annotation above, this would be just string and accept
 * misspelt names.
 */
export type BannerName = keyof typeof bannerTexts
