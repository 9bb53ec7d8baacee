import { ShareService } from '../../../core/device/share'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { IconButton } from '../../../core/ui/IconButton'
import { PdfView } from '../../../core/ui/pdf/PdfView'
import { TextSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import { RefuelingReceiptsService } from '../../refueling/receipts'

class ExtRefuelingReceiptScreenModel extends VyrScreenModel {
  file: File | null = null
  readonly #id: string

  constructor({ transactionId }: { transactionId: number }) {
    super()
    this.#id = String(transactionId)
  }

  override load() {
    this.watch(services.get(RefuelingReceiptsService).watch(this.#id), (receipt) => {
      this.file = new File([receipt], `receipt_${this.#id}.pdf`, { type: 'application/pdf' })
    })
  }

  /** A broken copy would stay broken. */
  async refuse(error: unknown) {
    this.file = null
    this.error = error
    this.changed()
    await services.get(RefuelingReceiptsService).remove(this.#id)
  }

  override get analyticsItem() {
    return { type: 'Refueling receipt', value: this.#id }
  }

  share() {
    return this.act(() => services.get(ShareService).shareFile(this.file!))
  }
}

const ShareButton = ({ model }: { model: ExtRefuelingReceiptScreenModel }) =>
  model.file && (
    <IconButton
      icon="core/share_icon"
      name="share_button"
      label={t('core.common.share')}
      onClick={() => model.share()}
    />
  )

export const ExtRefuelingReceiptScreen = defineScreen({
  model: (args: { transactionId: number }) => new ExtRefuelingReceiptScreenModel(args),
  title: 'ext.transactions.receipt.title',
  kind: 'form',
  actions: ShareButton,
  loading: TextSkeleton,
  body: ({ model }) => <PdfView file={model.file!} failed={(error) => model.refuse(error)} />,
})
