/** Signs that turn the direction of writing: in one name they would turn the words and sums around it too. Address books leave them in telephone numbers. */
const bidiControls = /[\u202A-\u202E\u2066-\u2069]/g

export const withoutBidiControls = (text: string): string => text.replace(bidiControls, '')
