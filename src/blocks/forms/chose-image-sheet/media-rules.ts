import type { LocalFile } from '@/platform'

export interface MediaRules {
  /** "img", or anything else for videos. */
  type: string
  /** The largest file, in MB. */
  size: number
  /** An aspect ratio, as a key of `shapes` below; 0 allows any. */
  ratio: number
}

interface Shape { label: string; fits(width: number, height: number): boolean }

const near = (wanted: number) => (width: number, height: number) => Math.round(width / height * 100) === wanted

const shapes: Record<number, Shape> = {
  1: { label: '16:9', fits: near(178) },
  2: { label: '1:1', fits: near(100) },
  3: { label: '9:16', fits: near(56) },
  4: { label: '横版', fits: (width, height) => width > height },
  5: { label: '竖版', fits: (width, height) => width < height },
}

/** A message about the first rule that the files break; undefined when all are valid. */
export function findMediaProblem(files: readonly LocalFile[], { type, size, ratio }: MediaRules): string | undefined {
  const name = type === 'img' ? '图片' : '视频'
  if (files.some(file => file.size > size * 1024 * 1024))
    return `${name}大小不能超过${size}M`
  const shape = shapes[ratio]
  if (!shape)
    return undefined
  if (files.some(({ width, height }) => !width || !height))
    return `${name}无法识别，请重新选择`
  return files.every(({ width, height }) => shape.fits(width!, height!)) ? undefined : `${name}比例应为${shape.label}`
}
