import '../assets/out/theme.css'
import './core/ui/base.css'
import { start } from './app/start'

start(document.getElementById('app')!)
