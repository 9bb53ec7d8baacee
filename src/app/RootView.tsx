import { useState, useSyncExternalStore } from 'react'
import type { Layer, NavigationService } from '../core/navigation/navigationService'
import { Spinner } from '../core/ui/Spinner'
import { Announcements } from '../core/ui/screens/announcements'
import { SnackbarView } from '../core/ui/screens/SnackbarView'
import { LayerView } from './LayerView'
import { useLeaving } from './useLeaving'

/** All open pages and sheets; what lies underneath keeps its state and its place, but can't be reached. */
export function RootView({ navigation }: { navigation: NavigationService }) {
  const layers = useSyncExternalStore(navigation.subscribe, navigation.layers)
  const loading = useSyncExternalStore(navigation.subscribe, navigation.loading)
  const [low, setLow] = useState<Layer>()
  const shown = useLeaving(layers, navigation.moved)
  const top = layers.at(-1)
  const topPage = layers.findLast((layer) => 'screen' in layer)
  let covered = true
  return (
    <>
      {shown.map(({ layer, leaving }) => {
        if (layer === topPage) covered = false
        const state = leaving ?? (layer === top ? 'top' : covered ? 'covered' : 'below')
        return (
          <LayerView
            key={layer.id}
            layer={layer}
            state={state}
            canGoBack={layer !== layers[0]}
            low={low === top && layer === layers.at(-2) ? low : undefined}
            setLow={setLow}
          />
        )
      })}
      {loading && <Spinner back={loading === 'may' ? navigation.giveUp : undefined} />}
      <SnackbarView />
      <Announcements />
    </>
  )
}
