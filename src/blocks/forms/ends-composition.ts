/** The Enter that ends a Chinese word leaves the field alone. WebKit tells of it when the word stands already, by this number alone. */
export const endsComposition = ({ isComposing, keyCode }: KeyboardEvent): boolean => isComposing || keyCode === 229
