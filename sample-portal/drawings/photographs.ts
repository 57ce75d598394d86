/** The photographs of coal, machines and mines. They were made with the scripts in `media/studio`. */
import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Random } from '../random'
import type { Drawing } from './svg'

const folder = fileURLToPath(new URL('../media/photographs/', import.meta.url))

/** "lump-60" → its files, "lump-60-1.webp" and so on. */
const series = new Map<string, string[]>()
for (const file of readdirSync(folder).sort()) {
  const name = file.replace(/-\d+\.webp$/, '')
  series.set(name, [...series.get(name) ?? [], file])
}

const cache = new Map<string, string>()

function addressOf(file: string): string {
  const known = cache.get(file) ?? `data:image/webp;base64,${readFileSync(folder + file, 'base64')}`
  cache.set(file, known)
  return known
}

export const hasPhotograph = (name: string) => series.has(name)

/** The address of a photograph, for drawings that contain one. */
export const photographAddress = (name: string, random: Random) => addressOf(random.pick(series.get(name)!))

/**
 * Consecutive numbers get different photographs, if there are several. Each picture is cropped differently and often mirrored, so
 * that pictures with the same photograph look different.
 */
export function photograph(name: string, number: number, random: Random): Drawing {
  const files = series.get(name)!
  const file = files[number % files.length]!
  // The third picture of a coal shows a whole heap, the others coal from edge to edge.
  const closeUp = /^(?:lump|seed|raw|powder|coking|slime|gangue|semicoke).*-[12]\.webp$/.test(file)
  const side = Math.round(512 * (closeUp ? random.number(0.72, 1) : random.number(0.92, 1)))
  const [x, y] = [random.whole(0, 512 - side), random.whole(0, 512 - side)]
  const mirrored = random.chance(0.5) ? 'transform="matrix(-1 0 0 1 512 0)" ' : ''
  return {
    width: 512,
    height: 512,
    body: `<svg width="512" height="512" viewBox="${x} ${y} ${side} ${side}"><image ${mirrored}width="512" height="512" href="${addressOf(file)}"/></svg>`,
  }
}
