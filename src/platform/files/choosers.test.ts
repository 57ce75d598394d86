import { beforeEach, expect, it, vi } from 'vitest'
import { pickPictures } from './choosers'

const phone = vi.hoisted(() => ({ pickPhotos: vi.fn(async () => ['photo']), chooseOne: vi.fn() }))
vi.mock('../device', () => ({ readDevice: () => ({ os: 'android', osVersion: '16.0.1' }) }))
vi.mock('../notices', () => ({ chooseOne: phone.chooseOne }))
vi.mock('../host', () => ({ phone }))

beforeEach(() => vi.clearAllMocks())

it('opens the app\'s own picker from Android 16 on, for one picture at least', async () => {
  expect(await pickPictures({ count: 0, from: 'album' })).toEqual(['photo'])
  expect(phone.pickPhotos).toHaveBeenCalledExactlyOnceWith(1)
  expect(phone.chooseOne).not.toHaveBeenCalled()
})

it('asks there whether to use the camera or the album, unless the caller has said so', async () => {
  phone.chooseOne.mockResolvedValueOnce(undefined)
  expect(await pickPictures()).toEqual([])
  expect(phone.pickPhotos).not.toHaveBeenCalled()
  phone.chooseOne.mockImplementationOnce(async sources => sources[1])
  expect(await pickPictures()).toEqual(['photo'])
})
