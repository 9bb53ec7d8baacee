import { defer, firstValueFrom } from 'rxjs'
import { ShareService } from '../../core/device/share'
import { VyrImagesService } from '../../core/files/stores'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { IconButton } from '../../core/ui/IconButton'
import { defineScreen } from '../../core/ui/screen'
import { VyrScreenModel } from '../../core/ui/screenModel'
import { ZoomableImage } from '../../core/ui/ZoomableImage'

interface ImagePreviewArguments {
  /** An address, the path of a file at the platform, or the picture itself. */
  image: string | Blob
  title?: string
}

class ImagePreviewScreenModel extends VyrScreenModel {
  address = ''
  readonly title: string
  readonly #image: string | Blob

  constructor({ image, title }: ImagePreviewArguments) {
    super()
    this.#image = image
    this.title = title ?? t('core.preview.image.title')
  }

  override load() {
    this.watch(
      defer(async () => this.#find()),
      (address) => {
        this.address = address
      },
    )
  }

  share = () =>
    this.act(async () => {
      const picture = this.#image instanceof Blob ? this.#image : await (await fetch(this.address)).blob()
      const name = `${this.title}.${picture.type.split('/')[1]?.replace(/\W.*/, '') || 'jpg'}`
      await services.get(ShareService).shareFile(new File([picture], name, { type: picture.type }))
    })

  #find() {
    if (typeof this.#image === 'string')
      return /^\w+:/.test(this.#image)
        ? this.#image
        : firstValueFrom(services.get(VyrImagesService).watchAddress(this.#image))
    const address = URL.createObjectURL(this.#image)
    this.own(() => URL.revokeObjectURL(address))
    return address
  }
}

const ShareButton = ({ model }: { model: ImagePreviewScreenModel }) => (
  <IconButton icon="core/share_icon" label={t('core.common.share')} name="share_button" onClick={model.share} />
)

/** One picture on the whole screen. */
export const ImagePreviewScreen = defineScreen({
  model: (args: ImagePreviewArguments) => new ImagePreviewScreenModel(args),
  title: (model) => model.title,
  public: true,
  actions: ShareButton,
  loading: () => null,
  body: ({ model }) => <ZoomableImage address={model.address} label={model.title} />,
})
