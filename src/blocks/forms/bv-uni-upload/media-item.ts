import { reactive } from 'vue'
import { ossUpload } from '../ossUpload'
import type { LocalFile } from '@/platform'
import { ossBaseUrl } from '@/settings'

/** A picture or video of a form, before, during and after its upload to the object store. */
export interface MediaItem {
  readonly key: number
  /** The local file. Missing if it was uploaded before the form was opened. */
  readonly file?: LocalFile
  /** Its path in the object store; empty until it is uploaded. */
  path: string
  percent: number
  failed: boolean
}

let lastKey = 0

const newItem = (path: string, file?: LocalFile): MediaItem => reactive({ key: ++lastKey, file, path, percent: 0, failed: false })
export const storedItem = (path: string): MediaItem => newItem(path)
export const chosenItem = (file: LocalFile): MediaItem => newItem('', file)

/** Prefers the local file, which needs no download. */
export const sourceOf = ({ file, path }: MediaItem): string => file?.path ?? ossBaseUrl + path

/** Uploads the file. Can be called again after a failure. */
export async function sendItem(item: MediaItem): Promise<void> {
  item.failed = false
  item.percent = 0
  try {
    item.path = (await ossUpload(item.file!.path, percent => item.percent = percent)).relUrl
  }
  catch (error) {
    item.failed = true
    throw error
  }
}
