/** What can't be read in the sun or met with a thumb on the page on top. */
export function findAccessibilityProblems(page: Element): string[] {
  type Colour = [red: number, green: number, blue: number, alpha: number]
  const read = (text: string): Colour => {
    const [red = 0, green = 0, blue = 0, alpha = 1] = text.match(/[\d.]+/g)!.map(Number)
    return text.startsWith('color(') ? [red * 255, green * 255, blue * 255, alpha] : [red, green, blue, alpha]
  }
  const lay = (over: Colour, under: Colour) => over.map((part, i) => i < 3 ? part * over[3] + under[i]! * (1 - over[3]) : 1) as Colour
  const light = (colour: Colour) => {
    const [red, green, blue] = colour.map(part => part / 255 <= 0.04 ? part / 3295 : ((part / 255 + 0.055) / 1.055) ** 2.4) as Colour
    return 0.2126 * red + 0.7152 * green + 0.0722 * blue + 0.05
  }

  /** What lies under the middle of a text; nothing where it is a picture. */
  function groundOf(element: Element, { left, top, width, height }: DOMRect): Colour | undefined {
    const pile = document.elementsFromPoint(left + width / 2, top + height / 2)
    const layers: Colour[] = []
    for (const under of pile.slice(pile.indexOf(element))) {
      const { backgroundColor, backgroundImage } = getComputedStyle(under)
      if (backgroundImage !== 'none' || under.matches('img, video, canvas, iframe, svg, svg *'))
        return undefined
      layers.unshift(read(backgroundColor))
      if (layers[0]![3] === 1)
        break
    }
    return pile.includes(element) ? layers.reduce((ground, layer) => lay(layer, ground), [255, 255, 255, 1]) : undefined
  }

  const flaws = new Set<string>()
  const isSeen = (element: Element) => element.checkVisibility({ opacityProperty: true, visibilityProperty: true })

  const texts = document.createTreeWalker(page, NodeFilter.SHOW_TEXT)
  for (let text = texts.nextNode(); text; text = texts.nextNode()) {
    const element = text.parentElement!
    const range = document.createRange()
    range.selectNodeContents(text)
    const ground = text.textContent!.trim() && isSeen(element) && !element.closest('svg, :disabled, [aria-disabled="true"]') && groundOf(element, range.getBoundingClientRect())
    if (!ground)
      continue
    const { color, fontSize, fontWeight } = getComputedStyle(element)
    const [dark, bright] = [light(lay(read(color), ground)), light(ground)].sort((a, b) => a - b) as [number, number]
    const isLarge = Number.parseFloat(fontSize) >= (Number(fontWeight) >= 600 ? 18.5 : 24)
    if (bright / dark < (isLarge ? 3 : 4.5))
      flaws.add(`${(bright / dark).toFixed(1)}:1 ${text.textContent!.trim().slice(0, 12)}`)
  }

  for (const button of page.querySelectorAll<HTMLElement>('button:enabled, [role="button"], [role="tab"]')) {
    const { offsetWidth: width, offsetHeight: height } = button // also where the page is turned
    const reach = getComputedStyle(button, '::after')
    const more = (one: string, other: string) => reach.position === 'absolute' ? Math.max(0, -Number.parseFloat(one) - Number.parseFloat(other)) : 0
    const [across, along] = [width + more(reach.left, reach.right), height + more(reach.top, reach.bottom)]
    // A row of keys is as narrow as the phone makes it.
    if (isSeen(button) && width && (along < 43.5 || across < 36))
      flaws.add(`${Math.round(across)} × ${Math.round(along)} px ${button.textContent!.trim().slice(0, 12) || button.ariaLabel}`)
  }
  return [...flaws]
}
