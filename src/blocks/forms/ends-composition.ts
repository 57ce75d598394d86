/** Whether Enter only completes a Chinese word. In WebKit the composition has ended by then, and only key code 229 shows it. */
export const endsComposition = ({ isComposing, keyCode }: KeyboardEvent): boolean => isComposing || keyCode === 229
