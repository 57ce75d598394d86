import type { Random } from '../../random'
import { pictureNames } from '../coal/goods-list'
import { products } from '../coal/products'

interface Text { title: string; content: string }

const towns = ['神木', '府谷', '榆阳', '准格尔旗', '伊金霍洛旗', '东胜', '达拉特旗', '左云', '怀仁', '兴县', '保德', '河曲']
const buyersTowns = ['石家庄', '唐山', '保定', '邢台', '临沂', '潍坊', '济宁', '沧州', '安阳', '南阳', '朝阳', '赤峰']
const coals = ['大块', '中块', '四九块', '六零块', '大八零', '二五籽', '三六籽', '粉煤', '原煤']
const vehicles = ['13米高栏', '17.5米高栏', '13米半挂', '后八轮自卸', '13米平板', '六轴自卸']

const productOf = (coal: string) => products.find(one => one.product_name === coal)!

const index = (coal: string, random: Random) =>
  `热值${Math.round(productOf(coal).calorific_value / 100 + random.whole(-1, 1)) * 100}大卡，硫${random.number(0.2, 0.9)}%，灰分${random.whole(6, 16)}%，挥发分${random.whole(28, 36)}%`
const amount = (random: Random) => random.whole(2, 60) * 100

/** Roughly what the mines ask for such coal. */
const priceOf = (coal: string, random: Random) => productOf(coal).two_vote_price + random.whole(-6, 6) * 5

/** What people write under each label. */
const writers: Record<string, (random: Random) => Text> = {
  供煤(random) {
    const [town, coal, stock] = [random.pick(towns), random.pick(coals), amount(random)]
    const price = priceOf(coal, random)
    return {
      title: random.pick([`${town}${coal}现货${stock}吨，${price}元/吨`, `${town}自有煤厂长期供应${coal}，量大价优，可签长期合同，当天装车当天过磅不压车`, `${coal}坑口直发，${town}随时装车`]),
      content: `${index(coal, random)}。库存${stock}吨，坑口含税${price}元/吨，${random.pick(['可代办车辆', '秒装秒卸', '来厂看货管饭', '支持第三方化验', '量大可议'])}。\n${random.pick(['欢迎实地看煤，化验单随车。', '早上七点开磅，晚上十点停磅。', '只做实货，中介勿扰。'])}`,
    }
  },
  求煤(random) {
    const [town, coal, need] = [random.pick(buyersTowns), random.pick(coals), amount(random)]
    return {
      title: random.pick([`求购${coal}${need}吨到${town}`, `${town}供热站采购${coal}`, `长期收${coal}，${town}到厂价结算`]),
      content: `需${coal}${need}吨，${index(coal, random)}以内。送到${town}，期望到厂价${priceOf(coal, random) + random.whole(15, 25) * 10}元/吨，${random.pick(['过磅后当天付款', '验货付款', '可先付定金', '月结，有抵押'])}。有货的朋友直接电话联系。`,
    }
  },
  找车(random) {
    const [from, to] = [random.pick(towns), random.pick(buyersTowns)]
    return {
      title: `${from}到${to}找${random.pick(vehicles)}${random.whole(2, 20)}辆`,
      content: `货物煤炭，${from}装，${to}卸。运费${random.whole(85, 260)}元/吨，${random.pick(['今天下午装', '明早装车', '这周每天都有货'])}，${random.pick(['卸车付现', '回单三天结清', '预付油卡三成'])}，不压车。`,
    }
  },
  供车(random) {
    const [from, to, vehicle] = [random.pick(towns), random.pick(buyersTowns), random.pick(vehicles)]
    return {
      title: `${vehicle}${random.whole(1, 15)}辆，常跑${from}到${to}`,
      content: `自有车队，载重${random.whole(30, 36)}吨，${from}周边随叫随到。${to}方向${random.whole(85, 260)}元/吨，回程可配货，北斗全程定位。`,
    }
  },
  场地租赁(random) {
    const town = random.pick(towns)
    return {
      title: `${town}煤场出租${random.whole(8, 90)}亩，手续齐全`,
      content: `位于${town}物流园内，地面全部硬化，带100吨地磅一台、装载机两台，全封闭棚储量${random.whole(1, 9)}万吨，环保验收已过。租金${random.whole(3, 20)}万元/月，可分租。`,
    }
  },
  招聘英才(random) {
    const [town, job] = [random.pick(towns), random.pick(['煤场化验员', '过磅员', '装载机司机', '煤炭销售', '调度员', '会计'])]
    return {
      title: `${town}招${job}${random.whole(1, 4)}名，包吃住`,
      content: `${job}，月薪${random.whole(50, 120) * 100}元，${random.pick(['两年以上经验', '有证优先', '能吃苦，新手可带'])}，工作地点${town}，包吃住，五险，每月休四天。`,
    }
  },
  托盘(random) {
    return {
      title: random.pick([`煤炭托盘业务，单笔${random.whole(3, 50) * 100}万元以内`, `国企平台代采代付，账期${random.whole(30, 90)}天`, '寻长期下游客户，可垫资发运']),
      content: `国企平台，支持坑口采购和到站代付，周期${random.whole(30, 90)}天，年化费率面议。要求有稳定下游合同，第三方监管。`,
    }
  },
  工程机械(random) {
    const [town, machine] = [random.pick(towns), random.pick(['50装载机', '30装载机', '移动筛分机', '输送带40米', '洒水车', '雾炮机'])]
    return {
      title: `${machine}${random.pick(['出租', '转让'])}，${town}看车`,
      content: `${random.whole(2018, 2025)}年的${machine}，工时少，保养记录齐全，现在${town}煤场作业。${random.pick([`日租${random.whole(6, 16) * 100}元`, `一口价${random.whole(4, 28)}万元`])}，随时可看可试。`,
    }
  },
}

/** Most people here offer coal or look for it. */
export const labels = [...Array.from({ length: 9 }, () => '供煤'), ...Array.from({ length: 6 }, () => '求煤'), '找车', '供车', '找车', ...Object.keys(writers)]

export const writePost = (label: string, random: Random): Text => writers[label]!(random)

/** The pictures for posts that don't name a kind of coal. */
const subjects: Record<string, string[]> = {
  找车: ['truck/queue', 'weighbridge/gate', 'loader/loading'],
  供车: ['truck/own', 'truck/fleet'],
  场地租赁: ['yard/ground', 'weighbridge/own', 'yard/hall'],
  工程机械: ['loader/offer', 'loader/side'],
}

export function photographPost(label: string, title: string, id: number, random: Random): string[] {
  const coal = coals.find(name => title.includes(name))
  const seen = coal ? [`coal/${pictureNames[coal]}`] : subjects[label]
  const count = seen ? random.pick([0, 1, 1, 2, 3, 3, 4, 6, 9]) : 1
  return Array.from({ length: count }, (_, i) => `${seen?.[(id + i) % seen.length] ?? 'yard/office'}-${id}${i}.jpg`)
}
