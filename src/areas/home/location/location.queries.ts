import type { CardRequest } from './location/shared-card'

const shareParam: CardRequest = {
  provider: 'weixin',
  scene: 'WXSceneSession',
  type: 5,
  title: '万利一矿',
  imageUrl: './static/logo.png',
  miniProgram: {
    id: 'gh_kalvora',
    path: encodeURIComponent('/subPackages/package-two/SearchCoal/details?coaltype=煤矿&search=false&id=1'),
    type: 0,
    webUrl: encodeURIComponent('https://share.kalvora.example/'),
  },
}

export default [
  { latitude: 39.7712, longitude: 109.8906, placeName: '万利一矿', address: '内蒙古自治区鄂尔多斯市东胜区塔拉壕镇万利一矿工业广场办公楼东侧地磅房', shareParam },
  {},
]
