import type { Examples } from '../../../gallery/examples'
import { Button } from '../Button'
import { Ring } from '../Spinner'
import { GuestView } from './GuestView'
import { StateView } from './StateView'

export default {
  'StateView, nothing there': <StateView picture="ext/coupons_empty_large" message="Keine Coupons verfügbar" />,
  'StateView, failed': (
    <StateView
      picture="core/error_large"
      title="Etwas ist schiefgelaufen"
      message="Es gibt vorübergehend ein Problem mit Ihrer Netzwerkverbindung. Bitte versuchen Sie es später erneut."
    >
      <Button>Erneut versuchen</Button>
    </StateView>
  ),
  GuestView: <GuestView />,
  Ring: <Ring size={40} />,
} satisfies Examples
