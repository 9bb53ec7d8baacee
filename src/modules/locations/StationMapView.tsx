import { useEffect, useEffectEvent, useRef, useState } from 'react'
import type { Position } from '../../core/device/geolocator'
import { logger } from '../../core/device/logger'
import { NoConnectionException } from '../../core/errors'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import type { Camera, Size } from './camera'
import styles from './StationMapView.module.css'
import type { Pin, StationMap } from './stationMap'

const log = logger('StationMap')

interface Props {
  /** Where it begins; a new one moves it. */
  camera: Camera
  pins: readonly Pin[]
  position: Position | null
  moved: (camera: Camera, size: Size, byMember: boolean) => void
  tapped: (id: number) => void
  /** This phone can't show one. */
  failed: () => void
}

/** What a poor network has lost says nothing of the phone. */
async function untilLoaded<T>(load: () => Promise<T>, isGone: () => boolean): Promise<T> {
  for (;;)
    try {
      return await services.get(NavigationService).fetchPart(load, () => !isGone())
    } catch (error) {
      if (isGone() || !(error instanceof NoConnectionException)) throw error
      await new Promise((resolve) => setTimeout(resolve, 3000))
    }
}

/** The map's own code comes with the first one that shows. */
export function StationMapView({ camera, pins, position, ...events }: Props) {
  const place = useRef<HTMLDivElement>(null)
  const [map, setMap] = useState<StationMap>()
  const moved = useEffectEvent(events.moved)
  const tapped = useEffectEvent(events.tapped)
  const failed = useEffectEvent(events.failed)
  const open = useEffectEvent(async (isGone: () => boolean) => {
    const { StationMap, prepareMap } = await untilLoaded(() => import('./stationMap'), isGone)
    await untilLoaded(prepareMap, isGone)
    return StationMap.open(place.current!, {
      camera,
      moved: (...view) => moved(...view),
      tapped: (id) => tapped(id),
    })
  })
  useEffect(() => {
    let gone = false
    const opening = open(() => gone)
    opening.then(
      (opened) => !gone && setMap(opened),
      (error) => {
        if (gone) return
        log.severe('The map can’t be shown', error)
        failed()
      },
    )
    return () => {
      gone = true
      opening.then((opened) => opened.remove()).catch(() => undefined)
    }
  }, [])
  useEffect(() => map?.show(camera, camera.zoom), [map, camera])
  useEffect(() => map?.setStations(pins), [map, pins])
  useEffect(() => map?.setPosition(position), [map, position])
  return <div ref={place} className={styles.map} data-key="maps-widget-key" aria-busy={!map} />
}
