import { diceFor, toSvg } from './brush'
import { heap } from './coal'

export function drawPicture(key: string) {
  const dice = diceFor(key)
  return { type: 'image/svg+xml', body: toSvg(heap(dice, Number(key.split('/')[1]), key.includes('n'))) }
}
