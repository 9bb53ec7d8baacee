import type { Examples } from '../../gallery/examples'
import { guestOptions } from '../navigation/guestSheets'
import type { Sheet } from '../navigation/route'
import { SheetView } from '../ui/screens/SheetView'
import type { SheetScreen } from '../ui/screens/sheet'
import { actionsSheet, errorDialog, errorSheet, questionDialog, successSheet } from './routes'
import {
  actionsSheetView,
  errorDialogView,
  errorSheetView,
  extGuestOptionsView,
  guestOptionsView,
  questionView,
  successSheetView,
} from './views'

const example = <A, R>(kind: Sheet<A, R>, { sheet }: SheetScreen<A, R>, args: A) => (
  <div style={{ position: 'relative', height: 420, overflow: 'hidden' }}>
    <SheetView kind={kind} sheet={sheet as never} args={args} close={() => {}} />
  </div>
)

export default {
  'Error dialog': example(errorDialog, errorDialogView, { error: undefined }),
  'Question dialog': example(questionDialog, questionView, {
    title: 'Ausloggen',
    message: 'Möchten Sie sich wirklich ausloggen?',
    confirmLabel: 'Ausloggen',
    destructive: true,
  }),
  'Error sheet': example(errorSheet, errorSheetView, { error: 'Ihre Karte kann derzeit nicht entfernt werden.' }),
  'Success sheet': example(successSheet, successSheetView, { message: 'Ihr Name wurde geändert.' }),
  'Actions sheet': example(actionsSheet, actionsSheetView, {
    title: 'Profilbild',
    items: [
      { label: 'Foto aufnehmen', primary: true },
      { label: 'Foto löschen', destructive: true },
    ],
  }),
  'Guest options sheet': example(guestOptions, extGuestOptionsView, undefined),
  "Platform's guest options sheet": example(guestOptions, guestOptionsView, undefined),
} satisfies Examples
