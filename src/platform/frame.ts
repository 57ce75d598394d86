/** The box on the screen that the app fills. */
let frame: HTMLElement = document.documentElement
/**
 * Starts with the size that the styles give the frame on a phone. Measuring it would cost an extra layout before anything is
 * rendered.
 */
let size = { width: Math.min(innerWidth, 480), height: innerHeight }

export function useFrame(element: HTMLElement): void {
  frame = element
  const line = frame.appendChild(document.createElement('i'))
  line.textContent = '\u00A0'
  line.style.cssText = 'position:absolute;visibility:hidden'
  const observer = new ResizeObserver(() => {
    // Cached, since pages read it while they render, and each measurement would cost another layout.
    size = { width: frame.clientWidth, height: frame.clientHeight }
    // The styles for large text query the frame's width in lines (`@container frame`). Such a container slows down every launch,
    // so the frame becomes one only when the text is that large.
    frame.toggleAttribute('data-in-lines', size.width < 14 * line.offsetHeight)
  })
  observer.observe(frame)
  observer.observe(line)
}

export function frameElement(): HTMLElement {
  return frame
}

export function frameSize(): { width: number; height: number } {
  return size
}

/** Design units to pixels: 750 units are the frame's width. */
export function toPx(units: number): number {
  return units * frameSize().width / 750
}

/** A length for an inline style. A bare number counts in design units, as does "24rpx"; "50px" and "50%" stay. */
export function cssLength(value: number | string): string {
  const text = String(value).trim()
  const units = /^(-?[\d.]+)(?:rpx)?$/.exec(text)
  return units ? `calc(${units[1]} * var(--rpx))` : text
}

/** An element's place and size in pixels, counted from the frame's corner. */
export function measure(element: Element): DOMRect {
  const box = element.getBoundingClientRect()
  const origin = frame.getBoundingClientRect()
  return new DOMRect(box.x - origin.x, box.y - origin.y, box.width, box.height)
}

/** Resolves once all current changes are on the screen, or after a short time when nothing is painted, as in a hidden tab. */
export const nextPaint = (): Promise<void> => new Promise((resolve) => {
  requestAnimationFrame(() => setTimeout(resolve)) // this task runs after the paint
  setTimeout(resolve, document.hidden ? 200 : 1000) // a slow phone may need more than 200 ms to draw a page
})

export async function loadFont(family: string, url: string): Promise<boolean> {
  try {
    document.fonts.add(await new FontFace(family, `url(${JSON.stringify(url)})`).load())
    return true
  }
  catch (error) {
    console.warn(`The font ${family} did not load`, error)
    return false
  }
}
