import type { LocalFile } from '@/platform'
import { makeFile } from '@/platform'
import { withCommas } from '@/utils/format-money'
import { cutToFit } from './cut-to-fit'

/** The texts above the QR code. */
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
/** Pixels per unit. With only one, the poster would be blurred on most phones. */
const density = 2

const brand = '#D81F06'

/** Draws a poster with the details of a load and its QR code, which drivers scan. */
export async function drawSourcePoster(info: SourcePosterInfo, codeAddress: string): Promise<LocalFile> {
  const code = await readPicture(codeAddress)
  const canvas = Object.assign(document.createElement('canvas'), { width: width * density, height: height * density })
  const context = canvas.getContext('2d')!
  context.scale(density, density)
  context.textBaseline = 'middle'
  context.font = `28px ${getComputedStyle(document.body).fontFamily}`

  const box = (x: number, y: number, boxWidth: number, boxHeight: number, radius: number, { fill, line }: { fill?: string | CanvasGradient; line?: string }) => {
    context.beginPath()
    context.roundRect(x, y, boxWidth, boxHeight, radius)
    if (fill) {
      context.fillStyle = fill
      context.fill()
    }
    if (line) {
      context.strokeStyle = line
      context.stroke()
    }
  }
  const brandGradient = (from: number, to: number) => {
    const gradient = context.createLinearGradient(from, 0, to, 0)
    gradient.addColorStop(0, '#EB6200')
    gradient.addColorStop(1, '#EF1700')
    return gradient
  }
  const write = (text: string, x: number, y: number, colour: string, align: CanvasTextAlign) => {
    context.fillStyle = colour
    context.textAlign = align
    context.fillText(text, x, y)
  }

  box(0, 0, width, height, 28, { fill: brandGradient(0, width) })
  box(edge, edge, width - 2 * edge, height - 2 * edge, 24, { fill: 'white' })
  posterRows(info).forEach(([label, value], row) => {
    const y = 84 + row * 64
    write(label, 50, y, '#333333', 'left')
    write(cutToFit(value.replace(/^¥\d+/, withCommas) || '--', text => context.measureText(text).width <= 372), 550, y, label === '运价：' ? brand : '#666666', 'right')
  })

  context.setLineDash([12, 10])
  context.strokeStyle = '#EBEBEB'
  context.beginPath()
  context.moveTo(50, 388)
  context.lineTo(550, 388)
  context.stroke()
  context.setLineDash([])

  box(170, 420, 260, 260, 8, { fill: 'white', line: '#EBEBEB' })
  context.drawImage(code, 178, 428, 244, 244)

  box(58, 712, 484, 76, 38, { line: '#FF2D0A' })
  write('分享至微信', width / 2, 750, '#FF2D0A', 'center')
  box(58, 812, 484, 76, 38, { fill: brandGradient(58, 542) })
  write('保存到相册', width / 2, 850, 'white', 'center')

  const picture = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/png'))
  if (!picture)
    throw new Error('The poster could not be written')
  return makeFile(picture, '货源海报.png')
}

/** Fetches the picture as a blob, because a canvas with a picture of another origin can't be exported. */
async function readPicture(address: string): Promise<ImageBitmap> {
  const answer = await fetch(address)
  if (!answer.ok)
    throw new Error(`The code's picture answers ${answer.status}`)
  return createImageBitmap(await answer.blob())
}
