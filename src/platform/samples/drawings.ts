/** Pictures and a video of our own, so that the samples need no server. */
export function drawPicture(text: string, width: number, height: number, color: string): string {
  const lines = Array.from({ length: Math.ceil(height / 100) }, (_, line) =>
    `<path d="M0 ${line * 100}h${width}" stroke="white" stroke-opacity=".3"/><text x="16" y="${line * 100 + 40}" font-size="28" fill="white" fill-opacity=".7">${line + 1}</text>`).join('')
  return `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect width="100%" height="100%" fill="${color}"/>${lines}<text x="50%" y="${Math.min(height, 600) / 2}" fill="white" font-size="64" font-family="sans-serif" text-anchor="middle">${text}</text></svg>`)}`
}

/** Ten seconds of a lorry on its way. */
export async function recordClip(seconds = 10, width = 640, height = 360): Promise<Blob> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const pen = canvas.getContext('2d')!
  const type = ['video/mp4;codecs=avc1.42E01E', 'video/mp4', 'video/webm'].find(type => MediaRecorder.isTypeSupported(type))
  const recorder = new MediaRecorder(canvas.captureStream(25), { mimeType: type })
  const parts: Blob[] = []
  recorder.ondataavailable = ({ data }) => parts.push(data)
  const begin = performance.now()
  const draw = setInterval(() => {
    const now = (performance.now() - begin) / 1000
    pen.fillStyle = '#31435b'
    pen.fillRect(0, 0, width, height)
    pen.fillStyle = '#8b7a66'
    pen.fillRect(0, height * 0.75, width, height * 0.25)
    const left = width * (1 - now / seconds)
    const size = height / 8
    pen.fillStyle = '#d81f06'
    pen.fillRect(left, height * 0.75 - size * 1.2, size, size)
    pen.fillStyle = '#222'
    pen.fillRect(left + size * 1.1, height * 0.75 - size * 1.5, size * 3, size * 1.3)
    pen.fillStyle = 'white'
    pen.font = `${height / 8}px sans-serif`
    pen.fillText(`${now.toFixed(1)} s`, 20, height / 6)
  }, 40)
  recorder.start()
  await new Promise(resolve => setTimeout(resolve, seconds * 1000))
  clearInterval(draw)
  await new Promise((resolve) => {
    recorder.onstop = resolve
    recorder.stop()
  })
  return new Blob(parts, { type })
}
