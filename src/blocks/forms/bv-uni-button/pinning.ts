const usualRoom = 92

/** In px. A text gives the first number in it. */
const readRoom = (offset: number | string): number =>
  typeof offset === 'number' ? offset : Number(/-?\d*\.?\d+/.exec(offset)?.[0] ?? usualRoom)

/** A form that leaves enough room under it has its button at the bottom of the page. */
export const isPinned = (formBottom: number, offset: number | string, pageHeight: number): boolean => formBottom + readRoom(offset) <= pageHeight
