import '../../assets/out/theme.css'
import '../core/ui/theme/base.css'
import './gallery.css'
import { createRoot } from 'react-dom/client'
import { restAfterTap } from '../core/ui/screens/restAfterTap'
import { Gallery, prepareGallery } from './Gallery'

// Not part of the bundle that ships. /gallery.html?button shows the buttons alone.
restAfterTap(document)
prepareGallery()
createRoot(document.getElementById('root')!).render(<Gallery of={location.search.slice(1)} />)
