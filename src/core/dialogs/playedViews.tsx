import { Animation, type AnimationName } from '../ui/pictures/Animation'
import type { SheetScreen } from '../ui/screens/sheet'
import { errorSheetView, successSheetView } from './views'

/** The same sheet with a picture that moves. */
const played = <A, R>({ View, sheet }: SheetScreen<A, R>, name: AnimationName, key: string): SheetScreen<A, R> => ({
  View,
  sheet: {
    ...sheet,
    picture: (
      <div style={{ display: 'grid', justifyItems: 'center' }} data-key={key}>
        <Animation name={name} />
      </div>
    ),
  },
})

export const playedErrorSheetView = played(errorSheetView, 'core/error_small', 'error_sheet_animation')
export const playedSuccessSheetView = played(successSheetView, 'core/success_small', 'success_sheet_animation')
