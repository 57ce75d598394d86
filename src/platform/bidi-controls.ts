/**
 * Invisible characters that change the direction of writing. In a name they can also reverse the words and amounts around it.
 * Phone numbers copied from an address book often contain them.
 */
const bidiControls = /[\u202A-\u202E\u2066-\u2069]/g

export const withoutBidiControls = (text: string): string => text.replace(bidiControls, '')
