import type { Component } from 'vue'
import IconBoat from '~icons/ph/boat-fill'
import IconContainer from '~icons/ph/shipping-container-fill'
import IconDiamond from '~icons/ph/diamonds-four-fill'
import IconFactory from '~icons/ph/factory-fill'
import IconGrains from '~icons/ph/dots-nine-bold'
import IconHexagon from '~icons/ph/hexagon-fill'
import IconLorry from '~icons/ph/truck-fill'
import IconMountains from '~icons/ph/mountains-fill'
import IconTrain from '~icons/ph/train-simple-fill'

interface BoardTile {
  title: string
  path: string
  /** Taps are recorded by it. */
  code: string
  icon: Component
  ground: [string, string]
}

const ember: BoardTile['ground'] = ['#ff8a4c', '#e8401c']
const amber: BoardTile['ground'] = ['#ffb347', '#f28a16']
const sky: BoardTile['ground'] = ['#6ea8ff', '#3a74e8']
const sea: BoardTile['ground'] = ['#4cc9a4', '#17a07a']

/** All price boards, four to a row. */
export const boardTiles: readonly BoardTile[] = [
  { title: '块煤', path: '/pages/quotation/lump-coal', code: 'lump_coal', icon: IconHexagon, ground: ember },
  { title: '籽煤', path: '/pages/quotation/seed-coal', code: 'seed_coal', icon: IconDiamond, ground: ember },
  { title: '原粉煤', path: '/pages/quotation/pulverized-coal', code: 'pulverized_coal', icon: IconGrains, ground: ember },
  { title: '疆煤', path: '/pages/quotation/pulverized-coal?type=1', code: 'Xinjiang_coal', icon: IconMountains, ground: amber },
  { title: '运价', path: '/subPackages/mine-package/freight/index', code: 'freight', icon: IconLorry, ground: sky },
  { title: '港口', path: '/pages/quotation/port-coal-price', code: 'port', icon: IconContainer, ground: sea },
  { title: '到岸', path: '/pages/quotation/insurance-freight', code: 'imported_coal', icon: IconBoat, ground: sea },
  { title: '神华外购', path: '/pages/quotation/shenhua', code: 'shenhua', icon: IconFactory, ground: amber },
  { title: '铁路运费', path: '/subPackages/package-two/quotation/xinJiang?tabIndex=1', code: 'railway_freight', icon: IconTrain, ground: sky },
]
