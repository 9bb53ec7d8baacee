import type { Examples } from '../../gallery/examples'
import { Button } from './Button'

const press = () => {}

export default {
  Button: <Button onClick={press}>Weiter</Button>,
  'Button outlined': (
    <Button look="outlined" icon="core/information_icon" onClick={press}>
      Alle Tankstellen ansehen
    </Button>
  ),
  'Button provider': <Button look="provider">Mit Apple anmelden</Button>,
  'Button done': (
    <Button look="done" icon="ext/check_small">
      Aktiviert
    </Button>
  ),
  'Button disabled': <Button disabled>Weiter</Button>,
  'Button outlined, disabled': (
    <Button look="outlined" disabled>
      Weiter
    </Button>
  ),
  'Button busy': <Button busy>Weiter</Button>,
  'Button small': <Button small>Punkte einlösen</Button>,
  'Button text': <Button look="text">Jetzt registrieren</Button>,
} satisfies Examples
