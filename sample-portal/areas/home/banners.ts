/*
 * Builds the app's banners from two tables, one that says which banners appear in which place and
 * one that says what a tap opens. Titles come from the drawings' texts and image addresses from
 * the banner names. One route pages through the banners of all places together, each carrying its
 * place as type. A second route tells whether the festive look is on.
 */
import type { Banner } from '@/api/records/home'
import { day } from '../../clock'
import { bannerTexts } from '../../drawings/banner-texts'
import type { BannerName } from '../../drawings/banner-texts'
import { answer, pageOf, post, visitor } from '../../portal'
import { collection } from '../../records'

interface PlacedBanner extends Banner {
  /** Where the app shows it. */
  type: string
  /** 1: on show. */
  status: 0 | 1
  show: 0 | 1
  sort: number
  /**
   * Empty for a banner that is a picture.
   */
  video_url: string
}

/**
 * A banner missing here gets an empty net_path. Chinese categories are encoded because they travel
 * in a query string.
 */
const links: Partial<Record<BannerName, string>> = {
  'winter-lump': `/subPackages/package-three/find-good-coal/index?category=${encodeURIComponent('民用煤')}`,
  'daily-price': '/pages/quotation/quotation',
  'group-buy': '/subPackages/mine-package/group-good-coal/index',
  'blending': '/subPackages/package-three/coal-blending-new/ai-calculator',
  'community': '/pages/look-for/look-for',
  'membership': '/subPackages/mine-package/vip/index',
  'live-traffic': '/pages/live/index',
  'telephone': '/subPackages/package-three/telephone-ordering/index',
  'fire-test': '/pages/previewVideo/infoVideo/wxh5infoVideo?index=2',
  'hot-seed': `/subPackages/mine-package/search/search-result?product_type=${encodeURIComponent('籽煤')}`,
  'hot-powder': `/subPackages/mine-package/search/search-result?product_type=${encodeURIComponent('原粉煤')}`,
  'hot-coking': `/subPackages/mine-package/search/search-result?product_type=${encodeURIComponent('焦煤')}`,
  'find-mines': '/subPackages/mine-package/web-view-map/index',
  'circle-truck': '/subPackages/package-four/find-car/index',
  'news-market': '/subPackages/mine-package/coalInformation/market-list',
  'news-policy': '/subPackages/mine-package/coalInformation/policy-list',
  'analysts': '/subPackages/package-two/analyst/analyst',
}

/**
 * The order within a place becomes sort, counting from 1. A name also serves as the record's id,
 * so list it once across all places.
 */
const places: Record<string, BannerName[]> = {
  商城端: ['winter-lump', 'daily-price', 'group-buy', 'blending', 'community', 'safety'],
  商城端商品区: ['membership', 'live-traffic', 'telephone', 'fire-test'],
  热销好煤: ['hot-seed', 'hot-powder', 'hot-coking'],
  商家权益: ['merchant-traffic', 'merchant-guarantee', 'merchant-tools'],
  查煤矿: ['find-mines', 'find-yards'],
  找煤: ['circle-supply', 'circle-truck'],
  煤市资讯: ['news-market', 'news-policy'],
  金牌分析师: ['analysts', 'analyst-outlook'],
  大屏: ['strength-yard', 'strength-laboratory', 'strength-fleet'],
}

/**
 * This one has a video and no picture. Its sort of 9 puts it behind the two pictures of the same
 * place, which have 1 and 2.
 */
const video: PlacedBanner & { id: string } = {
  id: 'fire-video',
  type: '找煤',
  name: '块煤试烧，一分钟看懂',
  banner_img_url: '',
  video_url: 'video/fire-banner.mp4',
  net_path: '',
  status: 1,
  show: 1,
  sort: 9,
}

export const banners = collection<PlacedBanner & { id: string }>('banners', () => [
  ...Object.entries(places).flatMap(([type, names]) => names.map((name, i) => ({
    id: name,
    type,
    name: bannerTexts[name].title,
    banner_img_url: `banner/${name}.jpg`,
    video_url: '',
    net_path: links[name] ?? '',
    status: 1 as const,
    show: 1 as const,
    sort: i + 1,
  }))),
  video,
])

post('/banner/get_banner', visitor(({ body }) => pageOf(banners.all(), body)))

/** The festive look of the home page, in the weeks around the spring festival. */
post('/new_year_skin/get_new_year_skin', visitor(() => {
  // Matches January 20 to 31 and all of February. The dash after 02 ties it to the month:
  // 2025-02-10 matches, while 2025-03-02 doesn't.
  const festive = /-(?:01-2\d|01-3\d|02-)/.test(day())
  return answer({ is_new_year: festive, change_icon: festive ? '1' : '0' })
}))
