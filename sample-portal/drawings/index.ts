/**
 * A picture for every media path. What it shows is read from the path's words:
 *
 *   coal/lump-60-102822.jpg         coal of that size (lump-big … lump-40, seed-big, seed, seed-small, raw, powder,
 *                                   coking, slime, gangue, semicoke, sacks)
 *   mine, yard, station, loader, truck, weighbridge, fire, hand       photographs from the field
 *   claim/…                         a case of compensation
 *   video/…                         the cover of a video: a photograph of what the rest of the path names
 *   banner/<name of banner-texts>, poster/promise|strengths|steps|朔澜煤业
 *   face/周启明-1003.png, logo/朔澜煤业.png                   a person's face, a shop's logo; both depend on the name
 *   slip, ticket, contract, licence, id-card (with "back" for the back), plate, qr        documents
 *   design/…                        fixed pictures of the app, by the names that its screens use
 *   weather/<sky>
 *   map/…, report/…, and whatever else shows records       their areas draw them, see "pictures"
 *
 * The same path always gives the same picture, unless the picture shows records. A path without a known word gives coal.
 */
import { Random } from '../random'
import { banner } from './banners'
import { bannerTexts } from './banner-texts'
import type { BannerName } from './banner-texts'
import { toSvg } from './svg'
import type { Drawing } from './svg'
import { designPicture } from './design'
import { code, contractPage, identityCard, licence, plate, weighingSlip } from './documents'
import { face, logo } from './people'
import { hasPhotograph, photograph } from './photographs'
import { claim } from './claims'
import { antifreeze, barrel, openScreen, poster, tarpaulin } from './things'
import { sky } from './weather'

type Draw = (path: string, random: Random) => Drawing

/** Drawn by the area that has the records, by the path's first word: `pictures.set('report', (path, random) => …)`. */
export const pictures = new Map<string, Draw>()

const nameIn = (path: string) => path.match(/[\u4E00-\u9FA5][\w\u4E00-\u9FA5]*/)?.[0]

const drawings: [RegExp, Draw][] = [
  [/^banner\//, (path, random) => banner(bannerTexts[path.replace(/^banner\/|\.\w+$/g, '') as BannerName] ?? random.pick(Object.values(bannerTexts)), random)],
  [/open-screen/, openScreen],
  [/poster/, (path, random) => poster(path, random, nameIn(path))],
  [/logo/, (path, random) => logo(random, nameIn(path))],
  [/face|avatar|head/, (path, random) => face(random, nameIn(path))],
  [/weather/, path => sky(path)],
  [/qr/, path => code(path)],
  [/id-?card|identity/, (path, random) => identityCard(random, /back|-b\b/.test(path), nameIn(path))],
  [/licen[cs]e/, (path, random) => licence(random, path)],
  [/^contract\//, (path, random) => contractPage(random, path)],
  [/^claim\//, claim],
  [/slip|ticket|receipt|weigh-?note/, (path, random) => weighingSlip(random, path)],
  [/plate/, (_, random) => plate(random)],
  [/antifreeze/, antifreeze],
  [/drum/, barrel],
  [/tarpaulin/, tarpaulin],
]

/** Scenes by the words that stand for them. */
const scenes: [RegExp, string][] = [
  [/fire|burn/, 'fire'],
  [/hand|ruler/, 'ruler'],
  [/weigh/, 'weighbridge'],
  [/truck|car\b|traffic|road/, 'truck'],
  [/loader/, 'loader'],
  [/station|train/, 'train'],
  [/mine/, 'mine'],
  [/yard|shop|store|park|station/, 'yard'],
]

/** "coal/lump-60-102822.jpg" → "lump-60". */
const coalIn = (path: string) =>
  path.match(/(?:lump|seed|semicoke)(?:-(?:big|middle|small|\d0(?=-)))?|raw|powder|coking|slime|gangue|sacks/g)?.find(hasPhotograph)

function photographOf(path: string, random: Random): Drawing {
  const subject = scenes.find(([word]) => word.test(path))?.[1] ?? coalIn(path) ?? 'lump-60'
  const number = (path.match(/\d+/g) ?? []).reduce((sum, digits) => sum + Number(digits), 0)
  const drawn = photograph(subject, number, random)
  // The cover of a video has the shape of the video.
  return path.startsWith('video/') && /\.(?:mp4|mov)$/.test(path) ? { ...drawn, height: 288, body: `<g transform="translate(0 -112)">${drawn.body}</g>` } : drawn
}

export function drawPicture(key: string) {
  const path = key.replace(/^\/+|\?.*$/g, '')
  const draw = pictures.get(path.split('/')[0]!)
    ?? (path.startsWith('design/') ? designPicture(path) : undefined)
    ?? drawings.find(([word]) => word.test(path))?.[1]
    ?? photographOf
  return { type: 'image/svg+xml', body: toSvg(draw(path, new Random(path))) }
}
