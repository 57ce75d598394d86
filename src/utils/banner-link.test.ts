/*
 * Checks how links from the back end become addresses inside the app.
 */
import { expect, it } from 'vitest'
import { readBannerLink } from './banner-link'

// A video keeps only its index: other parameters are dropped, and 7;drop gives none because the
// digits must end at &, # or the end of the text. `toMatchObject` ignores further fields, such as
// `isAdvisoryGroup: false`.
it.each([
  ['/pages/quotation/quotation?a=1', { address: '/pages/quotation/quotation?a=1' }],
  ['https://share.example/#/pages/look-for/look-for?id=3', { address: '/pages/look-for/look-for?id=3' }],
  ['/pages/previewVideo/infoVideo/wxh5infoVideo?index=7', { address: '/pages/previewVideo/infoVideo/infoVideo?index=7', videoIndex: '7' }],
  ['/pages/previewVideo/infoVideo/wxh5infoVideo?from=a&index=12&x=1', { address: '/pages/previewVideo/infoVideo/infoVideo?index=12', videoIndex: '12' }],
  ['/pages/previewVideo/infoVideo/wxh5infoVideo?index=7;drop', { address: '/pages/previewVideo/infoVideo/infoVideo' }],
  ['/subPackages/package-two/advisory-group/advisory-group', { isAdvisoryGroup: true }],
])('reads the banner link %s', (link, target) => expect(readBannerLink(link)).toMatchObject(target))
