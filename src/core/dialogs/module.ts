import { type Module, sheetPage } from '../module'
import { guestOptions } from '../navigation/guestSheets'
import { actionsSheet, errorDialog, errorSheet, questionDialog, questionSheet, successSheet } from './routes'

const views = () => import('./views')

export const dialogsModule: Module = {
  name: 'dialogs',
  sheets: [
    sheetPage(errorDialog, async () => (await views()).errorDialogView),
    sheetPage(questionDialog, async () => (await views()).questionView),
    sheetPage(errorSheet, async () => (await views()).playedErrorSheetView),
    sheetPage(successSheet, async () => (await views()).playedSuccessSheetView),
    sheetPage(questionSheet, async () => (await views()).questionView),
    sheetPage(actionsSheet, async () => (await views()).actionsSheetView),
    sheetPage(guestOptions, async () => (await views()).guestOptionsView),
  ],
}
