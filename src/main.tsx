import './core/oldPhones'
import '../assets/out/theme.css'
import './core/ui/theme/base.css'
import { letGoWhenLeft } from './core/device/browser/letGoWhenLeft'
import { findPhone } from './core/device/findPhone'
import { returnsLink } from './core/device/returnsLink'
import { hasStarted, startAgain } from './core/startAgain'
import { lastScreen } from './core/ui/screens/lastScreen'
import { followTextSize } from './core/ui/theme/textSize'

async function open() {
  if (!('userAgentData' in navigator)) letGoWhenLeft()
  followTextSize(document)
  // Before anything that keeps the page waiting, as the browser's stores do.
  await lastScreen()
  if (!mayStore()) return (await import('./app/storageBlocked')).sayStorageBlocked()
  if (returnsLink()) return
  const [{ start }] = await Promise.all([
    import('./app/start'),
    // Named here, they are files of their own, which the browser reads at the same time.
    import('react-dom/client'),
    import('./core/translations/de.json?raw'),
    // Without it the start says that it fails.
    findPhone().catch(() => undefined),
  ])
  hasStarted()
  start(document.getElementById('app')!)
}

function mayStore() {
  try {
    return !!localStorage && !!sessionStorage
  } catch {
    return false
  }
}

open().catch((error) => {
  console.error(error)
  startAgain()
})
