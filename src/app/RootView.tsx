import { useSyncExternalStore } from 'react'
import type { NavigationService } from '../core/navigation/navigationService'
import { ScreenView } from '../core/ui/ScreenView'
import styles from './RootView.module.css'

/** All open pages; those underneath keep their state and their place, but can't be reached. */
export function RootView({ navigation }: { navigation: NavigationService }) {
  const pages = useSyncExternalStore(navigation.subscribe, navigation.open)
  return pages.map(({ id, screen, args }, at) => (
    <main key={id} className={styles.page} inert={at < pages.length - 1}>
      <ScreenView screen={screen} args={args} canGoBack={at > 0} />
    </main>
  ))
}
