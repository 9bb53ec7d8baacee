import { useSyncExternalStore } from 'react'
import type { NavigationService } from '../core/navigation/navigationService'
import { ScreenView } from '../core/ui/ScreenView'
import { SheetView } from '../core/ui/SheetView'
import { SnackbarView } from '../core/ui/SnackbarView'
import styles from './RootView.module.css'

/** All open pages and sheets; what lies underneath keeps its state and its place, but can't be reached. */
export function RootView({ navigation }: { navigation: NavigationService }) {
  const layers = useSyncExternalStore(navigation.subscribe, navigation.open)
  const topPage = layers.findLastIndex((layer) => 'screen' in layer)
  const open = layers.map((layer, at) => (
    <div key={layer.id} className={styles.layer} inert={at < layers.length - 1} data-covered={at < topPage}>
      {'screen' in layer ? (
        <main className={styles.page}>
          <ScreenView screen={layer.screen} args={layer.args} canGoBack={at > 0} shown={at === topPage} />
        </main>
      ) : (
        <SheetView sheet={layer.sheet} args={layer.args} close={layer.close} />
      )}
    </div>
  ))
  return (
    <>
      {open}
      <SnackbarView />
    </>
  )
}
