import type { SliderTrackPoint, SmsCodeRequest } from '@/api/records/login'

/** How far the thumb and the piece can move, in rpx: the width of the picture minus that of the piece. */
const maxDistance = 480

const within = (value: number) => Math.min(maxDistance, Math.max(0, value))

/**
 * The positions of thumb and piece after the finger has moved by `distance`. The thumb starts at 0, the piece at `pieceStart`.
 */
export function slideTo(distance: number, pieceStart: number): { thumb: number; piece: number } {
  const thumb = within(distance)
  return { thumb, piece: within(pieceStart + thumb) }
}

const minInterval = 40

/** Records how the piece was moved. From this the back end judges whether a person did it. Times are in milliseconds. */
export class SliderTrack {
  private readonly points: SliderTrackPoint[]

  constructor(private readonly y: number, piece: number, private readonly startedAt: number) {
    this.points = [{ x: Math.round(piece), y, t: 0 }]
  }

  move(piece: number, now: number): void {
    const t = Math.round(now - this.startedAt)
    if (t - this.points.at(-1)!.t >= minInterval)
      this.points.push({ x: Math.round(piece), y: this.y, t })
  }

  /** The place of release is always the last point. */
  release(piece: number, now: number): Pick<SmsCodeRequest, 'finalX' | 'finalY' | 'durationMs' | 'track'> {
    const finalX = Math.round(piece)
    const durationMs = Math.max(1, Math.round(now - this.startedAt))
    return { finalX, finalY: this.y, durationMs, track: [...this.points, { x: finalX, y: this.y, t: durationMs }] }
  }
}
