/** A picture of any shape, with numbered lines. */
export function drawPicture(text: string, width: number, height: number, color: string): string {
  const lines = Array.from({ length: Math.ceil(height / 100) }, (_, line) =>
    `<path d="M0 ${line * 100}h${width}" stroke="white" stroke-opacity=".3"/><text x="16" y="${line * 100 + 40}" font-size="28" fill="white" fill-opacity=".7">${line + 1}</text>`).join('')
  return `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect width="100%" height="100%" fill="${color}"/>${lines}<text x="50%" y="${Math.min(height, 600) / 2}" fill="white" font-size="64" font-family="sans-serif" text-anchor="middle">${text}</text></svg>`)}`
}
