/*
 * Draws a compensation case as a card of 750 by 640: a photograph, a title with the sum paid, and
 * three steps below. The number in the path is a position in the fixed list, so the order of the
 * entries decides which case a path shows. The record then supplies every text that varies, while
 * `random` goes only to the choice of photograph.
 */
import type { Random } from '../random'
import type { Drawing } from './svg'
import { fade, rect, words } from './svg'
import { photographAddress } from './photographs'

/**
 * `paid` is printed as it stands after the ¥ sign, so it carries its own thousands separator.
 * `seen` is the subject handed to `photographAddress`.
 */
interface Claim { paid: string; title: string; seen: string; told: string; checked: string; days: number }

/** Cases of compensation: first those about service, then those about the quality of coal. */
export const claims: Claim[] = [
  { paid: '860', title: '到货亏吨 1.38 吨', seen: 'weighbridge', told: '矿上过磅 33.42 吨，到厂复磅 32.04 吨', checked: '两份磅单与装车视频核对属实', days: 1 },
  { paid: '400', title: '排队超时', seen: 'truck', told: '到矿后等候 31 小时才装上车', checked: '矿区进场记录与司机定位一致', days: 1 },
  { paid: '1,200', title: '车辆放空', seen: 'mine', told: '到矿时煤已售完，空车返回 260 公里', checked: '商家未及时下架，责任在商家', days: 2 },
  { paid: '315', title: '多收装车费', seen: 'loader', told: '现场另收每吨 10 元装车费', checked: '订单写明价格含装车费', days: 1 },
  { paid: '680', title: '送错品种', seen: 'yard', told: '订的是六零块，到货为四九块', checked: '收货照片与订单不符', days: 2 },
  { paid: '520', title: '篷布破损淋雨', seen: 'truck', told: '途中遇雨，煤面湿透，水分偏高', checked: '复检全水分高出约定 2.1%', days: 3 },
  { paid: '240', title: '磅差超过约定', seen: 'weighbridge', told: '磅差 0.39 吨，超出千分之三', checked: '第三方地磅复磅属实', days: 1 },
  { paid: '1,650', title: '热值低 210 大卡', seen: 'lump-60', told: '约定 5800 大卡，化验 5590 大卡', checked: '留样复检 5594 大卡，按卡退差价', days: 3 },
  { paid: '930', title: '掺有矸石', seen: 'gangue', told: '卸车后拣出矸石约 0.9 吨', checked: '现场视频与复检灰分属实', days: 2 },
  { paid: '760', title: '块率不足', seen: 'seed', told: '约定块率 85%，过筛后 71%', checked: '装车视频可见末煤偏多', days: 2 },
  { paid: '1,080', title: '灰分超标', seen: 'powder', told: '约定灰分 12%，化验 16.4%', checked: '第三方化验 16.1%，按合同扣减', days: 4 },
  { paid: '590', title: '硫分偏高', seen: 'coking', told: '约定硫分 0.5%，化验 0.9%', checked: '留样复检 0.87%，商家同意赔付', days: 3 },
]
/**
 * Must follow the list: the first seven entries are about service and the other five about coal,
 * so a new service case goes before them and raises this count.
 */
export const serviceClaims = 7

/** What a buyer complained of, what was found, and what was paid: the number of the case is in the path. */
export function claim(path: string, random: Random): Drawing {
  // Numbers count from 1 and start over after the last case: 13 gives (13 - 1) % 12 = 0, the first
  // one. A path without digits counts as 1.
  const { paid, title, seen, told, checked, days } = claims[(Number(path.match(/\d+/)?.[0] ?? 1) - 1) % claims.length]!
  // The steps start at y 338, 436 and 534, which fills the height of 640. The connecting line is
  // left out after the third.
  const steps = [['买家反馈', told], ['平台核实', checked], ['赔付到账', `反馈后 ${days} 天内打入买家账户`]]
  return {
    width: 750,
    height: 640,
    defs: fade('veil', [['#1a0d08', 0], ['#1a0d08', 0.82]]),
    body: `${rect(0, 0, 750, 640, '#fff')}<image href="${photographAddress(seen, random)}" width="750" height="290" preserveAspectRatio="xMidYMid slice"/>${rect(0, 60, 750, 230, 'url(#veil)')}${
      words(title, 36, 256, 44, '#fff', 'font-weight="700"')}${words(`赔付 ¥${paid}`, 714, 256, 44, '#ffb36b', 'text-anchor="end" font-weight="800"')
    }${steps.map(([name, text], i) => `<g transform="translate(36 ${338 + i * 98})"><circle cx="13" cy="13" r="9" fill="#d8330e"/>${i < 2 ? rect(12, 30, 2, 62, '#f0cfc4') : ''}${words(name!, 44, 22, 27, '#33261f', 'font-weight="700"')}${words(text!, 44, 60, 26, '#7a6a61')}</g>`).join('')}`,
  }
}
