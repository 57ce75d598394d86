import type { LatLngTuple } from 'leaflet'
import { map as createMap, marker as createMarker, divIcon, layerGroup, tileLayer } from 'leaflet'
import { mapTiles } from '@/settings'
import type { MapMarker, Point } from '../location'
import 'leaflet/dist/leaflet.css'
import './map.css'

interface Options {
  center: Point
  zoom: number
  pinned: boolean
  tapped(at: Point): void
  dragging(): void
  moved(center: Point, byUser: boolean): void
}

export type OpenMap = ReturnType<typeof openMap>

const secondTapWithin = 300
const restAfter = 80
const place = ({ latitude, longitude }: Point): LatLngTuple => [latitude, longitude]

/** Draws a map into a box and follows the box's size. */
export function openMap(box: HTMLElement, { center, zoom, pinned, tapped, dragging, moved }: Options) {
  const zoomAround = pinned ? 'center' : true
  const map = createMap(box, {
    center: place(center),
    zoom,
    minZoom: 4,
    maxZoom: 18,
    zoomControl: false,
    attributionControl: false,
    touchZoom: zoomAround,
    doubleClickZoom: zoomAround,
    scrollWheelZoom: zoomAround,
  })
  tileLayer(mapTiles, { maxZoom: 18, keepBuffer: 4, updateWhenIdle: false }).addTo(map)
  const markers = layerGroup().addTo(map)

  const whereNow = (): Point => {
    const { lat, lng } = map.getCenter()
    return { latitude: lat, longitude: lng }
  }

  // ---- A tap; the second of a double tap only zooms.

  let lastTap = -Infinity
  map.on('click', ({ latlng, originalEvent }) => {
    if (originalEvent.timeStamp - lastTap > secondTapWithin)
      tapped({ latitude: latlng.lat, longitude: latlng.lng })
    lastTap = originalEvent.timeStamp
  })

  // ---- The end of a movement: a finger that stops a gliding map starts another movement, so this waits until the map has come to rest.

  let byUser = false
  let resizing = false
  let rest: ReturnType<typeof setTimeout>
  map.on(pinned ? 'dragstart' : 'dragstart zoomstart', () => byUser = true)
  map.on('dragstart', dragging)
  map.on('movestart', () => clearTimeout(rest))
  map.on('moveend', () => {
    clearTimeout(rest)
    if (!resizing)
      rest = setTimeout(report, restAfter)
  })

  function report() {
    const wasUser = byUser
    byUser = false
    moved(whereNow(), wasUser)
  }

  const observer = new ResizeObserver(() => {
    resizing = true
    map.invalidateSize({ animate: false })
    resizing = false
  })
  observer.observe(box)

  return {
    center: whereNow,
    moveTo(point: Point) {
      map.stop()
      map.setView(place(point))
      byUser = false
    },
    zoomTo(level: number) {
      map.setZoom(level)
      byUser = false
    },
    showMarkers(list: readonly MapMarker[]) {
      markers.clearLayers()
      list.forEach(marker => createMarker(place(marker), { icon: pin(marker), interactive: false, keyboard: false }).addTo(markers))
    },
    close() {
      observer.disconnect()
      map.remove()
      clearTimeout(rest) // removing the map ends a movement, which must not be reported
    },
  }
}

/** The lower end of the pin marks the position. Labels may come from other people, so they are inserted as text, not as HTML. */
function pin({ icon, width = 40, height = 40, label }: MapMarker) {
  const element = document.createElement('div')
  const picture = element.appendChild(document.createElement(icon ? 'img' : 'i'))
  picture.style.cssText = `width: ${width}px; height: ${height}px`
  if (picture instanceof HTMLImageElement)
    picture.src = icon!
  if (label)
    element.appendChild(document.createElement('span')).textContent = label
  return divIcon({ html: element, className: 'map-marker', iconSize: [width, height], iconAnchor: [width / 2, height] })
}
