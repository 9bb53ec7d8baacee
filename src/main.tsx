import '../assets/out/theme.css'
import './core/ui/base.css'
import { returnsLink } from './core/device/returnsLink'
import { showLastScreen } from './core/ui/lastScreen'
import { followTextSize } from './core/ui/textSize'

async function open() {
  followTextSize(document)
  await showLastScreen()
  const { start } = await import('./app/start')
  start(document.getElementById('app')!)
}

if (!returnsLink()) open()
