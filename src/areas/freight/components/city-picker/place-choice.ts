/** Under which names the nodes of a tree, and what is chosen from it, hold their values. */
export interface PlaceFields {
  labelField: string
  codeField: string
  childrenField: string
}

type Node = Record<string, any>
export type PlaceEntry = Record<string, string>

/** Stands for the whole level above. */
export const all = -1

/** What one choice of a place consists of: a position in each column, from the province down. */
export function createPlaceChoice(fields: PlaceFields, tree: () => readonly Node[], hasAll: () => readonly boolean[]) {
  const { labelField, codeField, childrenField } = fields

  const fresh = (level: number): number => hasAll()[level] ? all : 0

  /** The nodes of a column, none while the column before it stands on "全部". */
  function nodes(places: readonly number[], level: number): readonly Node[] {
    return places.slice(0, level).reduce<readonly Node[]>((list, place) => list[place]?.[childrenField] ?? [], tree())
  }

  return {
    nodes,
    first: () => hasAll().map((_, level) => fresh(level)),

    /** Everything below the tapped column begins anew. */
    choose: (places: readonly number[], level: number, place: number) =>
      hasAll().map((_, column) => column < level ? places[column]! : column === level ? place : fresh(column)),

    /** The positions of named places; what isn't known below the province counts as "全部". */
    find(entries: readonly PlaceEntry[]): number[] | undefined {
      const places: number[] = []
      for (const level of hasAll().keys()) {
        const label = entries[level]?.[labelField]
        places.push(label ? nodes(places, level).findIndex(node => node[labelField] === label) : all)
      }
      return places[0] === all ? undefined : places
    },

    /** Nothing while there is nothing to choose from. */
    entries(places: readonly number[]): PlaceEntry[] | undefined {
      const chosen = places.map((place, level) => nodes(places, level)[place])
      return chosen[0] && chosen.map(node => ({ [labelField]: node?.[labelField] ?? '全部', [codeField]: node?.[codeField] ?? '' }))
    },

    /** A search result stands for the first child of its first child. */
    labelsOf(result: Node): (string | undefined)[] {
      const city = result[childrenField]?.[0]
      return [result, city, city?.[childrenField]?.[0]].map(node => node?.[labelField])
    },

    /** Labels that serve as their own codes; a missing level counts as "全部". */
    named: (labels: readonly (string | undefined)[]): PlaceEntry[] =>
      labels.map(label => ({ [labelField]: label || '全部', [codeField]: label || '' })),
  }
}
