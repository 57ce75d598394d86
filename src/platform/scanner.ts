import { loadCode } from './code'
import { phone, PlatformError } from './host'
import { showLayer } from './layers'
import { topPage } from './stack'

export interface ScanOptions {
  /** No picture from the album. */
  onlyCamera?: boolean
  /** The kinds of code by the numbers of a phone's own scanner; a browser reads every kind that it knows. */
  formats?: readonly number[]
}

declare const BarcodeDetector: { getSupportedFormats(): Promise<string[]> }

/** A phone may have the name alone: what reads the codes belongs to services that many lack. */
const readsCodes = async (): Promise<boolean> =>
  // eslint-disable-next-line browsers/no-new-functions -- it came with the detector
  'BarcodeDetector' in window && (await BarcodeDetector.getSupportedFormats().catch(() => [])).length > 0

const usualFormats = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 13]

/** The text of a code that the user shows to the camera; nothing when they close the scanner, or leave before it comes. */
export async function scan({ onlyCamera = false, formats = usualFormats }: ScanOptions = {}): Promise<string | undefined> {
  if (phone.overrides?.scan)
    return phone.overrides.scan({ onlyCamera, formats })
  const page = topPage.value
  if (!await readsCodes())
    throw new PlatformError('missing', 'This browser reads no codes')
  const { default: ScannerView } = await loadCode(() => import('./shell/ScannerView.vue'))
  if (topPage.value !== page)
    return
  const result = await showLayer<string | PlatformError | undefined>(ScannerView, { album: !onlyCamera }, undefined)
  if (result instanceof PlatformError)
    throw result
  return result
}
