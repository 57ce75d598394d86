/** Repeatable random values: the same name gives the same values on every machine and every day. */
export class Random {
  private state = 0x811C9DC5

  constructor(name: string) {
    for (const character of name)
      this.state = Math.imul(this.state ^ character.codePointAt(0)!, 0x01000193)
  }

  /** From 0 up to, not including, 1. */
  next(): number {
    this.state = (this.state + 0x6D2B79F5) | 0
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }

  /** Both bounds included. */
  whole(from: number, to: number): number {
    return from + Math.floor(this.next() * (to - from + 1))
  }

  number(from: number, to: number, decimals = 2): number {
    return Number((from + this.next() * (to - from)).toFixed(decimals))
  }

  chance(part: number): boolean {
    return this.next() < part
  }

  pick<Item>(items: readonly Item[]): Item {
    return items[this.whole(0, items.length - 1)]!
  }

  /** Different items, in random order. */
  some<Item>(items: readonly Item[], count: number): Item[] {
    const left = [...items]
    return Array.from({ length: Math.min(count, left.length) }, () => left.splice(this.whole(0, left.length - 1), 1)[0]!)
  }

  /**
   * Calls `find` with these numbers in random order, until it returns something. Unlike a pick from a list, the result usually
   * stays the same when records are added.
   */
  among<Found>(from: number, to: number, find: (number: number) => Found | undefined): Found | undefined {
    for (const number of this.some(Array.from({ length: to - from + 1 }, (_, i) => from + i), Infinity)) {
      const found = find(number)
      if (found)
        return found
    }
  }

  digits(count: number): string {
    return Array.from({ length: count }, () => this.whole(0, 9)).join('')
  }
}
