import { defer, firstValueFrom } from 'rxjs'
import { ShareService } from '../../core/device/share'
import { guardImage } from '../../core/files/checkImage'
import { preview } from '../../core/files/imagePolicies'
import { HtmlImagesService, VyrImagesService } from '../../core/files/stores'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { IconButton } from '../../core/ui/IconButton'
import { ZoomableImage } from '../../core/ui/pictures/ZoomableImage'
import { Spinner } from '../../core/ui/Spinner'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'

interface ImagePreviewArguments {
  /** An address, the path of a file at the platform, or the picture itself. */
  image: string | Blob
  title?: string
}

class ImagePreviewScreenModel extends VyrScreenModel {
  address = ''
  readonly title: string
  readonly #image: string | Blob
  #picture: Blob | undefined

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
      const picture = this.#picture!
      const name = `${this.title}.${picture.type.split('/')[1]?.replace(/\W.*/, '') || 'jpg'}`
      await services.get(ShareService).shareFile(new File([picture], name, { type: picture.type }))
    })

  async #find() {
    this.#picture = await this.#fetch()
    const shown = await guardImage(this.#picture, preview, typeof this.#image === 'string' ? this.#image : undefined)
    const address = URL.createObjectURL(shown)
    this.own(() => URL.revokeObjectURL(address))
    return address
  }

  #fetch() {
    if (typeof this.#image !== 'string') return this.#image
    if (/^(blob|data):/.test(this.#image)) return fetch(this.#image).then((answer) => answer.blob())
    const images = /^https?:/.test(this.#image) ? HtmlImagesService : VyrImagesService
    return firstValueFrom(services.get(images).watch(this.#image))
  }
}

const ShareButton = ({ model }: { model: ImagePreviewScreenModel }) =>
  model.address && (
    <IconButton icon="core/share_icon" label={t('core.common.share')} name="share_button" onClick={model.share} />
  )

/** One picture on the whole screen. */
export const ImagePreviewScreen = defineScreen({
  model: (args: ImagePreviewArguments) => new ImagePreviewScreenModel(args),
  title: (model) => model.title,
  public: true,
  actions: ShareButton,
  loading: () => <Spinner alone />,
  body: ({ model }) => <ZoomableImage address={model.address} label={model.title} />,
})
