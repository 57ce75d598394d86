import type { LocalFile } from '@/platform'
import { chooseOne, pickPictures, releaseFile, toast } from '@/platform'
import { premissionCheck } from '@/utils/permission'

const sources = [
  { label: '拍摄', from: 'camera', permission: 'CAMERA' },
  { label: '从相册选择', from: 'album', permission: 'PHOTO' },
] as const

/** Asks whether to use the camera or the album. Undefined when the user cancels or denies the permission. */
export async function chooseSource(): Promise<'camera' | 'album' | undefined> {
  const source = await chooseOne(sources, { label: ({ label }) => label })
  return source && await premissionCheck(source.permission) === 1 ? source.from : undefined
}

/** Lets the user take a photo or choose some from the album: at most `most`, none larger than `largest` MB. */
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
