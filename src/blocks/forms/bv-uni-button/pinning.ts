const defaultOffset = 92

/** In px. Of a text such as "120px" the first number counts. */
const readOffset = (offset: number | string): number =>
  typeof offset === 'number' ? offset : Number(/-?\d*\.?\d+/.exec(offset)?.[0] ?? defaultOffset)

/** Whether enough space is free below the form to keep the button at the bottom of the page. */
export const isPinned = (formBottom: number, offset: number | string, pageHeight: number): boolean => formBottom + readOffset(offset) <= pageHeight
