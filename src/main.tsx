import '../assets/out/theme.css'
import './core/ui/base.css'
import { start } from './app/start'
import { returnsLink } from './core/device/browserView'

if (!returnsLink()) start(document.getElementById('app')!)
