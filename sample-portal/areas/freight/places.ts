import type { PlaceNode } from '@/api/records/freight'
import { Random } from '../../random'

/** One end of a route, from the largest place to the smallest, such as province, city and district. */
export type PlacePath = readonly string[]

/** An id made from the two ends, so that a new route doesn't change the ids of others. */
export const routeNumber = (from: string, to: string) => new Random(`route ${from} ${to}`).whole(10_000_000, 999_999_999)

export interface KnownPlace {
  path: PlacePath
  /** Whether a route connects it with what is chosen for the other end. */
  reachable: boolean
}

/** The tree for a place picker. The first three levels also contain places that can't be reached, so that their order never changes. */
export function treeOf(places: KnownPlace[]): PlaceNode[] {
  const top: PlaceNode[] = []
  for (const { path, reachable } of places) {
    let nodes = top
    for (const label of path.slice(0, reachable ? 4 : 3)) {
      let node = nodes.find(one => one.label === label)
      if (!node)
        nodes.push(node = { label, value: label, show: false, index: nodes.length + 1, children: [] })
      node.show ||= reachable
      nodes = node.children!
    }
  }
  return top
}

/** The cities and districts that are found by their own name or by that of a place above them. Cities come first. */
export function searchPlaces(places: KnownPlace[], words: string): PlaceNode[] {
  const found = new Map<string, PlacePath>()
  for (const { path } of places.filter(({ reachable }) => reachable)) {
    const level = path.slice(0, 3).findIndex(label => label.includes(words))
    if (level < 0)
      continue
    for (const branch of [path.slice(0, Math.max(2, level + 1)), path.slice(0, 3)])
      found.set(branch.join('-'), branch)
  }
  return [...found.values()].sort((a, b) => a.length - b.length).map(toBranch)
}

const toBranch = ([label, ...rest]: PlacePath): PlaceNode =>
  ({ label: label!, value: label, show: true, children: rest.length ? [toBranch(rest)] : [] })
