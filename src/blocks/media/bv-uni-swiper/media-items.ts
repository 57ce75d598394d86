/** A picture's address, or that of a video's still in the object store; or a record that names both. */
export type Medium = string | MediaItem

export interface MediaItem {
  /** The picture, or the cover of the video. */
  imageUrl: string
  videoUrl?: string
  /** "burn": somebody sets fire to the coal of a seller's goods. */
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
