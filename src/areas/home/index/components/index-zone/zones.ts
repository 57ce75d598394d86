/*
 * Supplies the zones of the home page as plain data, with the rule for new prices and a set of
 * alternating icons. Nothing here acts on a tap: the code that shows a zone has to report its
 * event, respect `login` and open the route. `hasNewPrices` compares days as text, so both must be
 * written alike: "2025-3-5" and "2025-03-05" would count as different. Without a published day it
 * is false; with one that was never seen it is true. The first of the `partners` repeats the icon
 * and gradient of 热门企业, so a change to one has to be made in both to keep them equal.
 */
import type { Component } from 'vue'
import IconBlending from '~icons/ph/flask-fill'
import IconCoal from '~icons/ph/fire-fill'
import IconCrane from '~icons/ph/crane-tower-fill'
import IconEnterprise from '~icons/ph/buildings-fill'
import IconFactory from '~icons/ph/factory-fill'
import IconTruck from '~icons/ph/truck-fill'
import IconMap from '~icons/ph/map-trifold-fill'
import IconMines from '~icons/ph/binoculars-fill'
import IconNews from '~icons/ph/newspaper-fill'
import IconPhone from '~icons/ph/phone-call-fill'
import IconQuotation from '~icons/ph/chart-line-up-bold'
import IconTraffic from '~icons/ph/video-camera-fill'

export interface Zone {
  text: string
  /** The analytics event of a tap. */
  event: string
  /** Only for signed-in users. */
  login?: boolean
  /**
   * Written without a leading slash, as in "pages/live/index".
   */
  route: string
  /**
   * The imported component itself, not a name, so a zone with a new icon also needs an import
   * above.
   */
  icon: Component
  /** The two colours of the icon's background. */
  gradient: [string, string]
}

/**
 * Only 找好煤, 最新资讯 and 查煤矿 lack `login` and are open to guests.
 */
export const zones: readonly Zone[] = [
  { text: '看报价', event: 'look_at_quotation', login: true, route: 'pages/quotation/quotation', icon: IconQuotation, gradient: ['#ff8a4c', '#e8401c'] },
  { text: '找好煤', event: 'find_good_coal', route: 'subPackages/package-three/find-good-coal/index', icon: IconCoal, gradient: ['#ffb347', '#f28a16'] },
  { text: '最新资讯', event: 'latest_news', route: 'subPackages/mine-package/coalInformation/index', icon: IconNews, gradient: ['#6ea8ff', '#3a74e8'] },
  { text: '想找车', event: 'find_car', login: true, route: 'subPackages/package-four/find-car/index', icon: IconTruck, gradient: ['#4cc9a4', '#17a07a'] },
  { text: '电话订购', event: 'telephone_ordering', login: true, route: 'subPackages/package-three/telephone-ordering/index', icon: IconPhone, gradient: ['#ff8a4c', '#e8401c'] },
  { text: '热门企业', event: 'enterprise_quotation', login: true, route: 'subPackages/mine-package/enterprise-quotation/index', icon: IconEnterprise, gradient: ['#6ea8ff', '#3a74e8'] },
  { text: '配煤', event: 'coal_blending', login: true, route: 'subPackages/package-three/coal-blending-new/ai-calculator', icon: IconBlending, gradient: ['#9a8cf5', '#6c5ce0'] },
  { text: '查煤矿', event: 'check_coal_mines', route: 'subPackages/mine-package/SearchCoal/index', icon: IconMines, gradient: ['#6b7a90', '#414e61'] },
  { text: '车流实况', event: 'live_traffic', login: true, route: 'pages/live/index', icon: IconTraffic, gradient: ['#ffb347', '#f28a16'] },
  { text: '电子地图', event: 'map', login: true, route: 'subPackages/mine-package/web-view-map/index', icon: IconMap, gradient: ['#4cc9a4', '#17a07a'] },
]

/** Whether prices were published that the user hasn't looked at. Both parameters are days. */
export const hasNewPrices = (published?: string, seen?: string): boolean => Boolean(published) && published !== seen

/** The icons that take turns for 热门企业. */
export const partners: readonly Pick<Zone, 'icon' | 'gradient'>[] = [
  { icon: IconEnterprise, gradient: ['#6ea8ff', '#3a74e8'] },
  { icon: IconFactory, gradient: ['#5cc2e6', '#2389c4'] },
  { icon: IconCrane, gradient: ['#7d8ff0', '#4d5fd6'] },
]
