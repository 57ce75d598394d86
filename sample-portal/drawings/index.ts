import { diceFor, toSvg } from './brush'
import { heap } from './coal'
import { weatherSign } from './weather'

export function drawPicture(key: string) {
  if (key.startsWith('weather/'))
    return { type: 'image/svg+xml', body: weatherSign(key) }
  const dice = diceFor(key)
  return { type: 'image/svg+xml', body: toSvg(heap(dice, Number(key.split('/')[1]), key.includes('n'))) }
}
