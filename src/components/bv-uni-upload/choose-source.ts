import type { LocalFile } from '@/platform'
import { chooseOne, pickPictures, toast } from '@/platform'
import { premissionCheck } from '@/utils/permission'

const sources = [
  { label: '拍摄', from: 'camera', permission: 'CAMERA' },
  { label: '从相册选择', from: 'album', permission: 'PHOTO' },
] as const

/** Where a picture or video comes from; nothing when the user declines the question or the permission. */
export async function chooseSource(): Promise<'camera' | 'album' | undefined> {
  const source = await chooseOne(sources, { label: ({ label }) => label })
  return source && await premissionCheck(source.permission) === 1 ? source.from : undefined
}

/** New photos or some of the album, `most` at once; none when the user changes their mind. */
export async function choosePictures(most: number): Promise<LocalFile[]> {
  const from = await chooseSource()
  if (!from)
    return []
  return pickPictures({ count: most, from }).catch((error) => {
    toast(error.message)
    return []
  })
}
