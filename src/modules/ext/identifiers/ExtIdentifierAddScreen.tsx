import { showSuccessSheet } from '../../../core/dialogs/dialogs'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { errorText } from '../../../core/ui/screens/errorText'
import { StateView } from '../../../core/ui/screens/StateView'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import type { Close } from '../../../core/ui/screens/sheet'
import { IdentifiersApi } from '../../identifiers/identifiersApi'

class ExtIdentifierAddScreenModel extends VyrScreenModel {
  /** Said without a way to try again: the code has been used, and the partner gives a new one. */
  failure: unknown = null
  readonly #code: string
  readonly #close: Close<void>

  constructor({ code }: { code: string }, close: Close<void>) {
    super()
    this.#code = code
    this.#close = close
  }

  override async load() {
    try {
      await services.get(IdentifiersApi).addCard(this.#code)
    } catch (error) {
      this.failure = error
      return
    }
    this.#close()
    showSuccessSheet(t('ext.identifiers.add.success'))
  }
}

export const ExtIdentifierAddScreen = defineScreen({
  model: (args: { code: string }, close: Close<void>) => new ExtIdentifierAddScreenModel(args, close),
  title: () => '',
  kind: 'form',
  bar: 'close',
  body: ({ model }) =>
    model.failure !== null && (
      <StateView
        data-key="identifier_add_screen_error_widget"
        picture="core/error_large"
        title={t('core.errors.title')}
        message={errorText(model.failure)}
      />
    ),
})
