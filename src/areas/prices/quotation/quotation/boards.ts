import type { Component } from 'vue'
import IconBoat from '~icons/ph/boat-fill'
import IconContainer from '~icons/ph/shipping-container-fill'
import IconDiamond from '~icons/ph/diamonds-four-fill'
import IconFactory from '~icons/ph/factory-fill'
import IconGrains from '~icons/ph/dots-nine-bold'
import IconHexagon from '~icons/ph/hexagon-fill'
import IconTruck from '~icons/ph/truck-fill'
import IconMountains from '~icons/ph/mountains-fill'
import IconTrain from '~icons/ph/train-simple-fill'

interface BoardTile {
  title: string
  path: string
  /** Names the board in the analytics. */
  code: string
  icon: Component
  /** The two colours behind the icon. */
  gradient: [string, string]
}

const ember: BoardTile['gradient'] = ['#ff8a4c', '#e8401c']
const amber: BoardTile['gradient'] = ['#ffb347', '#f28a16']
const sky: BoardTile['gradient'] = ['#6ea8ff', '#3a74e8']
const sea: BoardTile['gradient'] = ['#4cc9a4', '#17a07a']

/** The tiles of the price page, four to a row. */
export const boardTiles: readonly BoardTile[] = [
  { title: '块煤', path: '/pages/quotation/lump-coal', code: 'lump_coal', icon: IconHexagon, gradient: ember },
  { title: '籽煤', path: '/pages/quotation/seed-coal', code: 'seed_coal', icon: IconDiamond, gradient: ember },
  { title: '原粉煤', path: '/pages/quotation/pulverized-coal', code: 'pulverized_coal', icon: IconGrains, gradient: ember },
  { title: '疆煤', path: '/pages/quotation/pulverized-coal?type=1', code: 'Xinjiang_coal', icon: IconMountains, gradient: amber },
  { title: '运价', path: '/subPackages/mine-package/freight/index', code: 'freight', icon: IconTruck, gradient: sky },
  { title: '港口', path: '/pages/quotation/port-coal-price', code: 'port', icon: IconContainer, gradient: sea },
  { title: '到岸', path: '/pages/quotation/insurance-freight', code: 'imported_coal', icon: IconBoat, gradient: sea },
  { title: '神华外购', path: '/pages/quotation/shenhua', code: 'shenhua', icon: IconFactory, gradient: amber },
  { title: '铁路运费', path: '/subPackages/package-two/quotation/xinJiang?tabIndex=1', code: 'railway_freight', icon: IconTrain, gradient: sky },
]
