import type { Observable } from 'rxjs'

export interface Position {
  latitude: number
  longitude: number
}

/** Where the phone was, how well it knew, and when. */
export interface Fix extends Position {
  /** In metres. */
  accuracy: number
  time: number
}

/**
 * off: the phone tells nobody where it is, whatever the member allows. refused: he has said no, and the phone would ask him
 * once more. denied: he has refused for good.
 */
export type LocationPermission = 'granted' | 'prompt' | 'refused' | 'denied' | 'off'

export const canBeAsked = (permission: LocationPermission) => permission === 'prompt' || permission === 'refused'

/** What a phone does to know where it is. */
export interface Positions {
  permission(): Promise<LocationPermission>
  /** The phone asks the member, where he hasn't decided for good. */
  request(): Promise<LocationPermission>
  /** The last known one, where there is one, and each new one; null when the phone can't tell. */
  readonly fixes: Observable<Fix | null>
  /** Where the member switches on what is off. Answers whether it opened. */
  openSettings(): Promise<boolean>
}

interface Reading {
  coords: { latitude: number; longitude: number; accuracy: number }
  timestamp: number
}
export const fixOf = ({ coords: { latitude, longitude, accuracy }, timestamp: time }: Reading): Fix => ({
  latitude,
  longitude,
  accuracy,
  time,
})
