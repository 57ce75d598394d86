const community = '/pages/look-for/look-for'
const webVideo = '/pages/previewVideo/infoVideo/wxh5infoVideo'
const video = '/pages/previewVideo/infoVideo/infoVideo'

/**
 * Where a banner's link leads inside the app. The back end also links the community and the videos by their web addresses,
 * and the advisory group in the mini program.
 */
export function readBannerLink(link: string): { address: string; videoIndex?: string; isAdvisoryGroup?: boolean } {
  const text = link.trim()
  if (text.includes(community))
    return { address: text.slice(text.indexOf(community)) }
  if (text.includes(webVideo)) {
    const videoIndex = /[?&]index=(\d+)(?=&|#|$)/.exec(text)?.[1]
    return { address: videoIndex ? `${video}?index=${videoIndex}` : video, videoIndex }
  }
  return { address: text, isAdvisoryGroup: text.includes('advisory-group/advisory-group') }
}
