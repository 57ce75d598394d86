import { readDevice } from '../device'
import { chooseOne, toast } from '../notices'
import { phone, PlatformError } from '../host'
import type { LocalFile } from './local-files'
import { localFile, releaseFile } from './local-files'
import { pictureSize, videoSize } from './measuring'

type Source = 'camera' | 'album'

/** The files that the user chose; none when they changed their mind. */
export async function pickPictures({ count = 9, from }: { count?: number; from?: Source } = {}): Promise<LocalFile[]> {
  const most = Math.max(1, count)
  if (!phone.pickPhotos || !needsOwnPicker())
    return pickWithSystem(most, from)
  const source = from ?? (await chooseOne(sources, { label: ({ text }) => text }))?.from
  if (!source)
    return []
  return source === 'album' ? phone.pickPhotos(most) : pickWithSystem(most, source)
}

const sources = [{ text: '拍照', from: 'camera' }, { text: '从相册选择', from: 'album' }] as const

/** Uses the chooser of the browser or the phone. Without `from`, it usually offers both camera and album. */
export async function pickWithSystem(most: number, from?: Source): Promise<LocalFile[]> {
  const chosen = await chooseFiles('image', most > 1, from)
  if (chosen.length > most)
    toast(`最多选择${most}张图片，其余未添加`, { ms: 3000 })
  return Promise.all(chosen.slice(0, most).map(file => measured(file, pictureSize)))
}

/** From Android 16 on, pictures from the album are chosen with `phone.pickPhotos`, if the phone has it. */
function needsOwnPicker(): boolean {
  const { os, osVersion } = readDevice()
  return os === 'android' && Number.parseInt(osVersion) >= 16
}

/** Lets the user choose a video. Fails when it is longer than `seconds`. */
export async function pickVideo({ from, seconds }: { from?: Source; seconds?: number } = {}): Promise<LocalFile | undefined> {
  const [chosen] = await chooseFiles('video', false, from)
  if (!chosen)
    return
  const video = await measured(chosen, videoSize)
  if (seconds && !video.seconds) {
    releaseFile(video.path)
    throw new PlatformError('failed', '这个视频无法读取，请重新选择')
  }
  // A camera that stops at 20 s often writes a few frames more.
  if (seconds && Math.round(video.seconds!) > seconds) {
    releaseFile(video.path)
    throw new PlatformError('failed', `视频需小于${seconds}秒，请重新上传！`)
  }
  return video
}

async function measured(chosen: File, measure: (path: string) => Promise<Partial<LocalFile>>): Promise<LocalFile> {
  const file = localFile(chosen, chosen.name)
  return { ...file, ...await measure(file.path).catch(() => undefined) }
}

function chooseFiles(kind: 'image' | 'video', several: boolean, from?: Source): Promise<File[]> {
  // Without a recent tap the browser doesn't open the file chooser, and doesn't report that either.
  if (navigator.userActivation && !navigator.userActivation.isActive)
    return Promise.reject(new PlatformError('refused', '请再点一次'))
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = `${kind}/*`
    input.multiple = several
    input.hidden = true
    if (from === 'camera')
      input.capture = 'environment'
    const settle = () => {
      input.remove()
      removeEventListener('pointerdown', settle, true)
      // A computer's chooser also offers files of other kinds.
      const chosen = [...input.files ?? []]
      const fitting = chosen.filter(file => !file.type || file.type.startsWith(`${kind}/`))
      if (fitting.length < chosen.length)
        toast(kind === 'image' ? '只能选择图片' : '只能选择视频')
      resolve(fitting)
    }
    input.addEventListener('change', settle)
    input.addEventListener('cancel', settle)
    document.body.append(input)
    input.click()
    // Some browsers without popovers don't report a cancel. There, the next touch on the page means that the chooser is closed.
    if (!('popover' in input))
      addEventListener('pointerdown', settle, true)
  })
}
