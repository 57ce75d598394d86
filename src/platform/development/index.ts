import { browserHost } from '../browser-host'
import type { PhoneHost } from '../host'

/** The phone of development and tests: it can do everything, and shows what it would do. */
export const developmentHost: PhoneHost = { ...browserHost }
