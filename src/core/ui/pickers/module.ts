import { type Module, sheetPage } from '../../module'
import { codeEntry, commentsPicker, cropPhoto, datePicker, dateTimePicker } from './sheets'

export const pickersModule: Module = {
  name: 'pickers',
  sheets: [
    sheetPage(datePicker, async () => (await import('./dateSheet')).datePickerSheet),
    sheetPage(dateTimePicker, async () => (await import('./dateSheet')).dateTimePickerSheet),
    sheetPage(commentsPicker, async () => (await import('./commentsSheet')).commentsPickerSheet),
    sheetPage(codeEntry, async () => (await import('./codeSheet')).codeEntrySheet),
    sheetPage(cropPhoto, async () => (await import('./cropPhotoSheet')).cropPhotoSheet),
  ],
}
