import type { Position } from '../../core/device/geolocator'
import type { ExtLocationsSearchCircle } from './nearbyStations'

/** What a map shows: its middle, and how near, by the zoom of maps whose tiles are 256 pixels wide. */
export interface Camera extends Position {
  zoom: number
}

export interface Size {
  width: number
  height: number
}

const equator = 2 * Math.PI * 6_378_137

/** Reaches from the middle into the corners of what the map shows. */
export function circleOf({ latitude, longitude, zoom }: Camera, { width, height }: Size): ExtLocationsSearchCircle {
  const pixel = (equator * Math.cos((latitude * Math.PI) / 180)) / (256 * 2 ** zoom)
  // To the metre: a map that has come to rest trembles.
  const round = (degrees: number) => Math.round(degrees * 1e5) / 1e5
  return {
    latitude: round(latitude),
    longitude: round(longitude),
    radius: Math.ceil((pixel * Math.hypot(width, height)) / 2),
  }
}
