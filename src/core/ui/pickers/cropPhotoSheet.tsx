import { type RefObject, useState } from 'react'
import Cropper, { type Area } from 'react-easy-crop'
import { firstValueFrom, ReplaySubject } from 'rxjs'
import { t } from '../../translations/texts'
import { IconButton } from '../IconButton'
import { VyrScreenModel } from '../screens/screenModel'
import { defineSheet } from '../screens/sheet'
import styles from './cropPhotoSheet.module.css'
import type { CropPhotoArguments } from './sheets'

class CropPhotoModel extends VyrScreenModel {
  readonly address: string
  readonly #args: CropPhotoArguments
  crop = { x: 0, y: 0 }
  zoom = 1
  /** What lies in the circle, once the photo is there. */
  readonly #areas = new ReplaySubject<Area>(1)

  constructor(args: CropPhotoArguments) {
    super()
    this.#args = args
    this.address = URL.createObjectURL(args.photo)
  }

  override dispose() {
    super.dispose()
    URL.revokeObjectURL(this.address)
  }

  move = (crop: { x: number; y: number }) => {
    this.crop = crop
    this.changed()
  }

  scale = (zoom: number) => {
    this.zoom = zoom
    this.changed()
  }

  choose = (_: Area, area: Area) => {
    // While the photo is on its way, it has no size.
    if (area.width > 0) this.#areas.next(area)
  }

  lose = () => this.#areas.error(new Error('The photo can’t be shown'))

  /** The chosen part alone goes on: no place and no time, which a photo can hold too. */
  finish = (close: (photo: File) => void) =>
    this.act(async () => {
      const { x, y, width, height } = await firstValueFrom(this.#areas)
      const { photo, side } = this.#args
      const longest = Math.min(side, Math.round(width))
      const canvas = new OffscreenCanvas(longest, longest)
      const image = await createImageBitmap(photo)
      canvas.getContext('2d')!.drawImage(image, x, y, width, height, 0, 0, longest, longest)
      image.close()
      const cut = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 })
      close(new File([cut], 'photo.jpg', { type: cut.type }))
    })
}

const steps = [
  { way: 'left', key: 'ArrowLeft', icon: 'ext/back_icon' },
  { way: 'right', key: 'ArrowRight', icon: 'core/button_arrow_small' },
  { way: 'up', key: 'ArrowUp', icon: 'core/arrow_up_small' },
  { way: 'down', key: 'ArrowDown', icon: 'core/arrow_down_small' },
] as const

const CropPhotoView = ({ model }: { model: CropPhotoModel }) => {
  const [circle, setCircle] = useState<RefObject<HTMLDivElement | null>>()
  /** Only on its own keys does the photo stop where it ends. */
  const press = (key: string) => {
    for (const type of ['keydown', 'keyup'])
      circle?.current?.dispatchEvent(new KeyboardEvent(type, { key, bubbles: true }))
  }
  return (
    <>
      <div className={styles.place}>
        <Cropper
          image={model.address}
          crop={model.crop}
          zoom={model.zoom}
          aspect={1}
          cropShape="round"
          showGrid={false}
          keyboardStep={16}
          cropperProps={{ tabIndex: -1 }}
          mediaProps={{ onError: model.lose }}
          setCropperRef={setCircle}
          onCropChange={model.move}
          onZoomChange={model.scale}
          onCropComplete={model.choose}
        />
      </div>
      <div data-quick className={styles.steps}>
        <IconButton
          icon="core/stepper_minus"
          label={t('core.media_picker.cropper.smaller')}
          onClick={() => model.scale(Math.max(1, model.zoom - 0.25))}
        />
        <IconButton
          icon="core/stepper_plus"
          label={t('core.media_picker.cropper.larger')}
          onClick={() => model.scale(Math.min(3, model.zoom + 0.25))}
        />
        {steps.map(({ way, key, icon }) => (
          <IconButton key={way} icon={icon} label={t(`core.media_picker.cropper.${way}`)} onClick={() => press(key)} />
        ))}
      </div>
    </>
  )
}

export const cropPhotoSheet = defineSheet<CropPhotoArguments, File, CropPhotoModel>({
  model: (args) => new CropPhotoModel(args),
  texts: 'core.media_picker.cropper',
  title: () => t('core.media_picker.cropper.title'),
  done: (model, close) => ({
    enabled: true,
    run: () => model.finish(close),
  }),
  body: CropPhotoView,
})
