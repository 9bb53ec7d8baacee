import type { Examples } from '../../../gallery/examples'
import { Button } from '../Button'
import { SnackbarView } from './SnackbarView'
import { showSnackbar } from './snackbar'

export default {
  Snackbar: (
    <>
      <Button onClick={() => showSnackbar('Deine Karte wurde gespeichert.', { type: 'success' })}>
        Show a snackbar
      </Button>
      <SnackbarView />
    </>
  ),
} satisfies Examples
