import type { LocalFile } from '@/platform'
import { makeFile } from '@/platform'
import { withCommas } from '@/utils/format-money'
import { cutToFit } from './cut-to-fit'

/** What drivers read beside the code. */
export interface SourcePosterInfo {
  start: string
  end: string
  transportPrice: string
  goodsName: string
  createTime: string
}

export const posterRows = ({ start, end, transportPrice, goodsName, createTime }: SourcePosterInfo): [label: string, value: string][] => [
  ['出发地：', start],
  ['目的地：', end],
  ['运价：', transportPrice],
  ['货物：', goodsName],
  ['生成时间：', createTime],
]

// In the units in which the poster was designed.
const width = 600
const height = 944
const edge = 24
/** Pixels to a unit: sharp on any phone. */
const density = 2

const brand = '#D81F06'

/** A picture of the load that drivers open with their camera. */
export async function drawSourcePoster(info: SourcePosterInfo, codeAddress: string): Promise<LocalFile> {
  const code = await readPicture(codeAddress)
  const canvas = Object.assign(document.createElement('canvas'), { width: width * density, height: height * density })
  const pen = canvas.getContext('2d')!
  pen.scale(density, density)
  pen.textBaseline = 'middle'
  pen.font = `28px ${getComputedStyle(document.body).fontFamily}`

  const box = (x: number, y: number, wide: number, high: number, radius: number, { fill, line }: { fill?: string | CanvasGradient; line?: string }) => {
    pen.beginPath()
    pen.roundRect(x, y, wide, high, radius)
    if (fill) {
      pen.fillStyle = fill
      pen.fill()
    }
    if (line) {
      pen.strokeStyle = line
      pen.stroke()
    }
  }
  const warm = (from: number, to: number) => {
    const gradient = pen.createLinearGradient(from, 0, to, 0)
    gradient.addColorStop(0, '#EB6200')
    gradient.addColorStop(1, '#EF1700')
    return gradient
  }
  const write = (text: string, x: number, y: number, colour: string, align: CanvasTextAlign) => {
    pen.fillStyle = colour
    pen.textAlign = align
    pen.fillText(text, x, y)
  }

  box(0, 0, width, height, 28, { fill: warm(0, width) })
  box(edge, edge, width - 2 * edge, height - 2 * edge, 24, { fill: 'white' })
  posterRows(info).forEach(([label, value], row) => {
    const y = 84 + row * 64
    write(label, 50, y, '#333333', 'left')
    write(cutToFit(value.replace(/^¥\d+/, withCommas) || '--', text => pen.measureText(text).width <= 372), 550, y, label === '运价：' ? brand : '#666666', 'right')
  })

  pen.setLineDash([12, 10])
  pen.strokeStyle = '#EBEBEB'
  pen.beginPath()
  pen.moveTo(50, 388)
  pen.lineTo(550, 388)
  pen.stroke()
  pen.setLineDash([])

  box(170, 420, 260, 260, 8, { fill: 'white', line: '#EBEBEB' })
  pen.drawImage(code, 178, 428, 244, 244)

  box(58, 712, 484, 76, 38, { line: '#FF2D0A' })
  write('分享至微信', width / 2, 750, '#FF2D0A', 'center')
  box(58, 812, 484, 76, 38, { fill: warm(58, 542) })
  write('保存到相册', width / 2, 850, 'white', 'center')

  const picture = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/png'))
  if (!picture)
    throw new Error('The poster could not be written')
  return makeFile(picture, '货源海报.png')
}

/** From a data address, the web or a file: as a blob, or the canvas couldn't be read. */
async function readPicture(address: string): Promise<ImageBitmap> {
  const answer = await fetch(address)
  if (!answer.ok)
    throw new Error(`The code's picture answers ${answer.status}`)
  return createImageBitmap(await answer.blob())
}
