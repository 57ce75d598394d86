import { showLayer } from '../layers'
import type { scan as ScanCode } from '../scanner'
import ScanSheet from './ScanSheet.vue'
import { settings } from './settings'

/** Replaces the camera: returns the text from the settings or, if there is none, lets the user type it. */
export const scan: typeof ScanCode = async () =>
  settings.scan || showLayer<string | undefined>(ScanSheet, {}, undefined)
