import type { Examples } from '../../gallery/examples'
import { FitText } from './FitText'

export default {
  'Text that fits its place': (
    <div style={{ font: 'var(--font-title1Bold)', width: 250 }}>
      <FitText>Kurz</FitText>
      <FitText>Willkommen bei Ruvo</FitText>
      <FitText lines={2}>Zahlungsbestätigung für Deine Tankfüllung an Säule 4</FitText>
      <FitText>Donaudampfschifffahrtsgesellschaftskapitän</FitText>
    </div>
  ),
} satisfies Examples
