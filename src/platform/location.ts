import { readUrl } from './address'
import { PlatformError } from './host'

/** Degrees in GCJ-02, the system of Chinese maps, unless said otherwise. */
export interface Point { latitude: number; longitude: number }

type Position = Point | 'denied' | 'off'

let simulated: Position | undefined

/** For development and tests: a place in GCJ-02, or the reason for having none, instead of the phone's own. */
export function setPosition(position: Position | undefined): void {
  simulated = position
}

/** Where the phone is. Browsers measure in WGS-84, some 500 m off on a Chinese map. */
export async function locate(system: 'gcj02' | 'wgs84' = 'gcj02'): Promise<Point> {
  if (simulated === 'denied' || simulated === 'off')
    throw new PlatformError(simulated === 'off' ? 'missing' : 'refused', '定位失败')
  return simulated ? convert(simulated, 'GCJ02', system) : convert(await askPhone(), 'WGS84', system)
}

async function convert({ latitude, longitude }: Point, from: 'GCJ02' | 'WGS84', to: 'gcj02' | 'wgs84'): Promise<Point> {
  const { default: gcoord } = await import('gcoord')
  // Outside China the two systems are the same.
  const [east, north] = gcoord.transform([longitude, latitude], gcoord[from], to === 'gcj02' ? gcoord.GCJ02 : gcoord.WGS84)
  return { latitude: north!, longitude: east! }
}

async function askPhone(): Promise<Point> {
  try {
    return await askOnce(true)
  }
  catch (error) {
    if ((error as PlatformError).code !== 'failed')
      throw error
    // In the mountains or indoors there may be no satellite signal, while the network still knows the position.
    return askOnce(false)
  }
}

function askOnce(exact: boolean): Promise<Point> {
  return new Promise((resolve, reject) => {
    if (!navigator.geolocation)
      return reject(new PlatformError('missing', '定位失败'))
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(coords),
      error => reject(new PlatformError(error.code === error.PERMISSION_DENIED ? 'refused' : 'failed', '定位失败', error.code)),
      { enableHighAccuracy: exact, timeout: 8000, maximumAge: exact ? 10_000 : 300_000 },
    )
  })
}

/** Checks the permission without asking the user. 'off': location is switched off on the phone, or not available. */
export async function locationAccess(): Promise<'authorized' | 'denied' | 'undecided' | 'off'> {
  if (simulated)
    return typeof simulated === 'string' ? simulated : 'authorized'
  if (!navigator.geolocation)
    return 'off'
  const permission = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined)
  return permission?.state === 'granted' ? 'authorized' : permission?.state === 'denied' ? 'denied' : 'undecided'
}

const mapApps = ['baidumap:', 'iosamap:', 'androidamap:', 'qqmap:']

/** Opens a web page in a new tab, or hands a link to a map app. Other links aren't opened. */
export function openExternal(link: string): void {
  const scheme = readUrl(link)?.protocol ?? ''
  if (scheme === 'https:' || scheme === 'http:')
    open(link, '_blank', 'noopener,noreferrer')
  else if (mapApps.includes(scheme))
    location.href = link
  else
    console.error(`A link with the scheme "${scheme}" isn't opened`)
}

// ---- Maps

export interface MapMarker extends Point {
  /** A picture's address; without one the app's own pin. */
  icon?: string
  /** In pixels. */
  width?: number
  height?: number
  /** Shown above the marker. */
  label?: string
}
export interface MapViewProps {
  center: Point
  zoom?: number
  markers?: readonly MapMarker[]
  /**
   * For a page that draws a pin in the middle of the map: zooming keeps the place under the pin, and doesn't count as a movement
   * by the user.
   */
  pinned?: boolean
}
export interface MapViewEvents {
  tap: [at: Point]
  /** The user begins to drag; `moved` follows. */
  dragging: []
  /** Once a movement has ended. */
  moved: [to: { center: Point; byUser: boolean }]
}
export interface MapViewControl { moveTo(point: Point): void; center(): Point }
