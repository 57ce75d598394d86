import type { SliderTrackPoint, SmsCodeRequest } from '@/api/records/login'

/** How far thumb and piece can go, in design units: the picture's width without the piece's. */
const sliderWay = 480

const within = (value: number) => Math.min(sliderWay, Math.max(0, value))

/** Where the finger has brought the thumb, and with it the piece, which begins at a place of its own. */
export function slideTo(way: number, pieceStart: number): { thumb: number; piece: number } {
  const thumb = within(way)
  return { thumb, piece: within(pieceStart + thumb) }
}

const leastBetweenPoints = 40

/** How the piece was brought to its place; the back end judges by it whether a person did. Times are in milliseconds. */
export class SliderTrack {
  private readonly points: SliderTrackPoint[]

  constructor(private readonly y: number, piece: number, private readonly startedAt: number) {
    this.points = [{ x: Math.round(piece), y, t: 0 }]
  }

  move(piece: number, now: number): void {
    const t = Math.round(now - this.startedAt)
    if (t - this.points.at(-1)!.t >= leastBetweenPoints)
      this.points.push({ x: Math.round(piece), y: this.y, t })
  }

  /** The place of release is always the last point. */
  release(piece: number, now: number): Pick<SmsCodeRequest, 'finalX' | 'finalY' | 'durationMs' | 'track'> {
    const finalX = Math.round(piece)
    const durationMs = Math.max(1, Math.round(now - this.startedAt))
    return { finalX, finalY: this.y, durationMs, track: [...this.points, { x: finalX, y: this.y, t: durationMs }] }
  }
}
