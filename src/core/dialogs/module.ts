import { type Module, sheetPage } from '../module'
import { guestOptions } from '../navigation/guestSheets'
import { actionsSheet, errorDialog, errorSheet, questionDialog, questionSheet, successSheet } from './dialogs'
import {
  actionsSheetView,
  errorDialogView,
  errorSheetView,
  guestOptionsView,
  questionView,
  successSheetView,
} from './views'

/** They come with the app: an error may be that nothing can be fetched. */
export const dialogsModule: Module = {
  name: 'dialogs',
  sheets: [
    sheetPage(errorDialog, async () => errorDialogView),
    sheetPage(questionDialog, async () => questionView),
    sheetPage(errorSheet, async () => errorSheetView),
    sheetPage(successSheet, async () => successSheetView),
    sheetPage(questionSheet, async () => questionView),
    sheetPage(actionsSheet, async () => actionsSheetView),
    sheetPage(guestOptions, async () => guestOptionsView),
  ],
}
