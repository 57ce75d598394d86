import { expect, it } from 'vitest'
import { coverOf } from './cover'

const video_url = 'video/1.mp4,video/2.mp4'
const picture_product_urls = 'coal/1.jpg,coal/2.jpg'
const still = 'video/1.mp4?x-oss-process=video/snapshot,t_1000,m_fast'

it.each([
  ['the first picture', { picture_product_urls }, { picture: 'coal/1.jpg', plays: false }],
  ['a frame of the first video', { video_url, picture_product_urls }, { picture: still, plays: true }],
  ['a cover made for the video, the one for lists before that of an exploration', { video_url, video_cover_url: '', video_cover_list_url: 'list.jpg', explore_video_cover_url: 'explore.jpg' }, { picture: 'list.jpg', plays: true }],
  ['no cover without a video', { video_url: '', video_cover_url: 'cover.jpg' }, { picture: '', plays: false }],
])('shows %s', (_, goods, cover) => expect(coverOf(goods)).toEqual(cover))
