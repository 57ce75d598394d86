import type { TabEntry } from '@/platform'

const icon = (name: string) => `./static/tabBarIcons/${name}.png`

export const tabs: readonly TabEntry[] = [
  { route: 'pages/index/index', text: '首页', icon: icon('homeg'), chosenIcon: icon('homewr') },
  { route: 'pages/rexiao/rexiao', text: '热销好煤', icon: icon('rxg'), chosenIcon: icon('rxwr') },
  { route: 'pages/previewVideo/infoVideo/video-list', text: '看煤', icon: icon('meig'), chosenIcon: icon('meirr') },
  { route: 'pages/look-for/look-for', text: '交流社区', icon: icon('mszxg'), chosenIcon: icon('mszxwr') },
  { route: 'pages/mine/mine', text: '我的', icon: icon('mineg'), chosenIcon: icon('minewr') },
]
