/** The photographs of coal, machines and mines. `media/studio` says how they were taken. */
import type { Buffer } from 'node:buffer'
import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { Random } from '../random'

const folder = fileURLToPath(new URL('../media/photographs/', import.meta.url))

/** "lump-60" → its pictures, "lump-60-1" and further. */
const series = new Map<string, string[]>()
for (const file of readdirSync(folder).sort()) {
  const name = file.replace(/-\d+\.webp$/, '')
  series.set(name, [...series.get(name) ?? [], file])
}

const held = new Map<string, Buffer<ArrayBuffer>>()

function read(file: string): Buffer<ArrayBuffer> {
  const known = held.get(file) ?? readFileSync(folder + file)
  held.set(file, known)
  return known
}

export const hasPhotograph = (name: string) => series.has(name)

export const photograph = (name: string, random: Random) => read(random.pick(series.get(name)!))

/** For a drawing with a photograph in it. */
export const photographAddress = (name: string, random: Random) =>
  `data:image/webp;base64,${photograph(name, random).toString('base64')}`
