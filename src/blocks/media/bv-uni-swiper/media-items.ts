/** The URL of a picture, or of a video's preview picture in the object store; or an object with its URLs. */
export type Medium = string | MediaItem

export interface MediaItem {
  /** The picture, or the cover of the video. */
  imageUrl: string
  videoUrl?: string
  /** "burn": a video in which the coal is burnt as a test. */
  mediaTag?: 'burn'
}

/** What one slide shows and plays. */
export function readMedium(medium: Medium): { picture: string; video?: string; isBurning: boolean } {
  if (typeof medium !== 'string')
    return { picture: medium.imageUrl, video: medium.videoUrl || undefined, isBurning: medium.mediaTag === 'burn' }
  return {
    picture: medium,
    video: medium.includes('.mp4') ? medium.split('?')[0] : undefined,
    isBurning: medium.includes('burn=1'),
  }
}
