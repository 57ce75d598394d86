/** Finds texts with too little contrast and buttons too small for a thumb. Runs in the browser. */
export function findAccessibilityProblems(page: Element): string[] {
  type Colour = [red: number, green: number, blue: number, alpha: number]
  const parseColour = (text: string): Colour => {
    const [red = 0, green = 0, blue = 0, alpha = 1] = text.match(/[\d.]+/g)!.map(Number)
    return text.startsWith('color(') ? [red * 255, green * 255, blue * 255, alpha] : [red, green, blue, alpha]
  }
  const blend = (over: Colour, under: Colour) => over.map((part, i) => i < 3 ? part * over[3] + under[i]! * (1 - over[3]) : 1) as Colour
  const luminance = (colour: Colour) => {
    const [red, green, blue] = colour.map(part => part / 255 <= 0.04 ? part / 3295 : ((part / 255 + 0.055) / 1.055) ** 2.4) as Colour
    return 0.2126 * red + 0.7152 * green + 0.0722 * blue + 0.05
  }

  /** The background colour behind the middle of a text; undefined if it can't be determined, for instance on a picture. */
  function backgroundOf(element: Element, { left, top, width, height }: DOMRect): Colour | undefined {
    const stack = document.elementsFromPoint(left + width / 2, top + height / 2)
    const layers: Colour[] = []
    for (const under of stack.slice(stack.indexOf(element))) {
      const { backgroundColor, backgroundImage } = getComputedStyle(under)
      if (backgroundImage !== 'none' || under.matches('img, video, canvas, iframe, svg, svg *'))
        return undefined
      layers.unshift(parseColour(backgroundColor))
      if (layers[0]![3] === 1)
        break
    }
    return stack.includes(element) ? layers.reduce((background, layer) => blend(layer, background), [255, 255, 255, 1]) : undefined
  }

  const problems = new Set<string>()
  const isVisible = (element: Element) => element.checkVisibility({ opacityProperty: true, visibilityProperty: true })

  const texts = document.createTreeWalker(page, NodeFilter.SHOW_TEXT)
  for (let text = texts.nextNode(); text; text = texts.nextNode()) {
    const element = text.parentElement!
    const range = document.createRange()
    range.selectNodeContents(text)
    const background = text.textContent!.trim() && isVisible(element) && !element.closest('svg, :disabled, [aria-disabled="true"]') && backgroundOf(element, range.getBoundingClientRect())
    if (!background)
      continue
    const { color, fontSize, fontWeight } = getComputedStyle(element)
    const [dark, bright] = [luminance(blend(parseColour(color), background)), luminance(background)].sort((a, b) => a - b) as [number, number]
    const isLarge = Number.parseFloat(fontSize) >= (Number(fontWeight) >= 600 ? 18.5 : 24)
    if (bright / dark < (isLarge ? 3 : 4.5))
      problems.add(`${(bright / dark).toFixed(1)}:1 ${text.textContent!.trim().slice(0, 12)}`)
  }

  for (const button of page.querySelectorAll<HTMLElement>('button:enabled, [role="button"], [role="tab"]')) {
    const { offsetWidth: width, offsetHeight: height } = button // not the bounding box, whose sides are swapped on a rotated page
    const reach = getComputedStyle(button, '::after')
    const extra = (one: string, other: string) => reach.position === 'absolute' ? Math.max(0, -Number.parseFloat(one) - Number.parseFloat(other)) : 0
    const [tapWidth, tapHeight] = [width + extra(reach.left, reach.right), height + extra(reach.top, reach.bottom)]
    // The width may be smaller than the height, since a whole row of keys has to fit on the screen.
    if (isVisible(button) && width && (tapHeight < 43.5 || tapWidth < 36))
      problems.add(`${Math.round(tapWidth)} × ${Math.round(tapHeight)} px ${button.textContent!.trim().slice(0, 12) || button.ariaLabel}`)
  }
  return [...problems]
}
