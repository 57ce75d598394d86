import { expect, it, vi } from 'vitest'
import { localFile, makeFile, readFile, releaseFile } from './local-files'

it.each([
  ['car.PNG', 'image/png', '#.PNG'],
  ['photo.2025.jpeg', 'image/jpeg', '#.jpeg'],
  ['image', 'image/webp', '#.webp'],
  ['drawing', 'image/svg+xml', '#.svg'],
  ['contract', '', ''],
  ['contract', 'application/octet-stream', ''],
])('ends the path of %s (%s) with the extension', (name, type, end) => {
  expect(localFile(new Blob(['x'], { type }), name).path.replace(/^blob:[^#]+/, '')).toBe(end)
})

it('makes files from data addresses only, and frees them', async () => {
  const file = await makeFile('data:text/plain,coal', 'note.txt')
  expect(file).toMatchObject({ name: 'note.txt', size: 4 })
  vi.useFakeTimers()
  releaseFile(file.path)
  vi.runAllTimers()
  vi.useRealTimers()
  await expect(readFile(file.path)).rejects.toMatchObject({ code: 'failed' })
  await expect(makeFile('https://elsewhere.example/a.png', 'a.png')).rejects.toMatchObject({ code: 'failed' })
})
