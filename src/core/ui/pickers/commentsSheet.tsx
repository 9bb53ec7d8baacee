import { t } from '../../translations/texts'
import { Field } from '../fields/field'
import { TextField } from '../fields/TextField'
import { VyrScreenModel } from '../screens/screenModel'
import { defineSheet } from '../screens/sheet'
import type { CommentsPickerSheetArguments } from './sheets'

class CommentsSheetModel extends VyrScreenModel {
  readonly text: Field<string>

  constructor({ initialText = '' }: CommentsPickerSheetArguments) {
    super()
    this.text = new Field(initialText)
  }
}

export const commentsPickerSheet = defineSheet<CommentsPickerSheetArguments, string | null, CommentsSheetModel>({
  model: (args) => new CommentsSheetModel(args),
  texts: 'core.comments_picker',
  title: ({ title }) => title ?? t('core.comments_picker.title'),
  done: ({ text }, close) => ({ enabled: true, run: () => close(text.value || null) }),
  body: ({ model, args }) => (
    <TextField
      name="text_field"
      aria-label={args.title ?? t('core.comments_picker.name')}
      field={model.text}
      lines={10}
      maxLines={20}
      maxLength={800}
      counter
      autoCapitalize="sentences"
    />
  ),
})
