import { loadCode } from './code'
import { phone, PlatformError } from './host'
import { showLayer } from './layers'
import { topPage } from './stack'

export interface ScanOptions {
  /** Doesn't offer to scan a picture from the album. */
  onlyCamera?: boolean
  /** The code formats, by the numbers that native scanners use for them. A browser reads every format it knows. */
  formats?: readonly number[]
}

declare const BarcodeDetector: { getSupportedFormats(): Promise<string[]> }

/** Some phones have a `BarcodeDetector` that supports no format, because they lack the system services that read the codes. */
const canReadCodes = async (): Promise<boolean> =>
  // eslint-disable-next-line browsers/no-new-functions -- as old as BarcodeDetector, which is checked first
  'BarcodeDetector' in window && (await BarcodeDetector.getSupportedFormats().catch(() => [])).length > 0

const usualFormats = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 13]

/** Returns the text of a scanned code, or undefined when the user closes the scanner or leaves the page before it opens. */
export async function scan({ onlyCamera = false, formats = usualFormats }: ScanOptions = {}): Promise<string | undefined> {
  if (phone.overrides?.scan)
    return phone.overrides.scan({ onlyCamera, formats })
  const page = topPage.value
  if (!await canReadCodes())
    throw new PlatformError('missing', 'This browser reads no codes')
  const { default: ScannerView } = await loadCode(() => import('./shell/ScannerView.vue'))
  if (topPage.value !== page)
    return
  const result = await showLayer<string | PlatformError | undefined>(ScannerView, { album: !onlyCamera }, undefined)
  if (result instanceof PlatformError)
    throw result
  return result
}
