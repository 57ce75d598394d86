/** The names of the fields in the nodes of the tree and in the chosen entries. */
export interface PlaceFields {
  labelField: string
  codeField: string
  childrenField: string
}

type Node = Record<string, any>
export type PlaceEntry = Record<string, string>

/** The position of "全部", which stands for all places of a column. */
export const all = -1

/** Functions for choosing a place from a tree. A choice is a list of positions, one for each column. */
export function createPlaceChoice(fields: PlaceFields, tree: () => readonly Node[], hasAll: () => readonly boolean[]) {
  const { labelField, codeField, childrenField } = fields

  const initial = (level: number): number => hasAll()[level] ? all : 0

  /** The nodes of a column. It is empty while "全部" is chosen in the column before it. */
  function nodes(places: readonly number[], level: number): readonly Node[] {
    return places.slice(0, level).reduce<readonly Node[]>((list, place) => list[place]?.[childrenField] ?? [], tree())
  }

  return {
    nodes,
    first: () => hasAll().map((_, level) => initial(level)),

    /** Chooses a place and resets all columns after it. */
    choose: (places: readonly number[], level: number, place: number) =>
      hasAll().map((_, column) => column < level ? places[column]! : column === level ? place : initial(column)),

    /** The positions of places that are given by name. Unknown places count as "全部". Undefined if the first place is unknown. */
    find(entries: readonly PlaceEntry[]): number[] | undefined {
      const places: number[] = []
      for (const level of hasAll().keys()) {
        const label = entries[level]?.[labelField]
        places.push(label ? nodes(places, level).findIndex(node => node[labelField] === label) : all)
      }
      return places[0] === all ? undefined : places
    },

    /** Undefined while the tree is empty. */
    entries(places: readonly number[]): PlaceEntry[] | undefined {
      const chosen = places.map((place, level) => nodes(places, level)[place])
      return chosen[0] && chosen.map(node => ({ [labelField]: node?.[labelField] ?? '全部', [codeField]: node?.[codeField] ?? '' }))
    },

    /** The labels of a search result. It describes one place: a node, its first child, and the first child of that one. */
    labelsOf(result: Node): (string | undefined)[] {
      const city = result[childrenField]?.[0]
      return [result, city, city?.[childrenField]?.[0]].map(node => node?.[labelField])
    },

    /** Entries from labels, which also serve as codes. Missing levels count as "全部". */
    named: (labels: readonly (string | undefined)[]): PlaceEntry[] =>
      labels.map(label => ({ [labelField]: label || '全部', [codeField]: label || '' })),
  }
}
