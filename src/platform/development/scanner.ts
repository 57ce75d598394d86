import { showLayer } from '../layers'
import type { scan as ScanCode } from '../scanner'
import ScanSheet from './ScanSheet.vue'
import { settings } from './settings'

/** Returns the text from the settings. If there is none, the user types what the scanner reads. */
export const scan: typeof ScanCode = async () =>
  settings.scan || showLayer<string | undefined>(ScanSheet, {}, undefined)
