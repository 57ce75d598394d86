import type { LocalFile } from '@/platform'
import { chooseOne, pickPictures, releaseFile, toast } from '@/platform'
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

/** New photos or some of the album, `most` at once and none of more than `largest` MB; none when the user changes their mind. */
export async function choosePictures(most: number, largest = Infinity, tooLargeText = `文件大小不能超过${largest}MB`): Promise<LocalFile[]> {
  const from = await chooseSource()
  if (!from)
    return []
  const pictures = await pickPictures({ count: most, from }).catch((error): LocalFile[] => {
    toast(error.message)
    return []
  })
  const tooLarge = pictures.filter(({ size }) => size > largest * 1024 * 1024)
  if (tooLarge.length)
    toast(tooLargeText)
  tooLarge.forEach(({ path }) => releaseFile(path))
  return pictures.filter(picture => !tooLarge.includes(picture))
}
