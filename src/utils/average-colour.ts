const colours = new Map<string, string>()
const width = 300
const height = 150

/** The average colour of a picture, as a CSS colour. Throws if the picture can't be read. Results are cached. */
export async function averageImageColor(address: string): Promise<string> {
  const known = colours.get(address)
  if (known)
    return known
  const picture = Object.assign(new Image(), { crossOrigin: 'anonymous', src: address })
  await picture.decode()
  const canvas = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!
  canvas.drawImage(picture, 0, 0, width, height)
  const colour = averageOf(canvas.getImageData(0, 0, width, height).data)
  colours.set(address, colour)
  return colour
}

/** The average of the pixels of a canvas. Each has four values: red, green, blue and alpha, which is ignored. */
export function averageOf(pixels: ArrayLike<number>): string {
  const average = (first: number) => {
    let sum = 0
    for (let i = first; i < pixels.length; i += 4)
      sum += pixels[i]!
    return Math.round(sum / (pixels.length / 4))
  }
  return `rgb(${[0, 1, 2].map(average).join()})`
}
