import { CameraPermissionError, GalleryPermissionError } from '../../core/device/pickPhoto'
import { showActions, showErrorDialog, showQuestion, showSuccessSheet } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { MediaPickerService } from '../../core/ui/pickers/mediaPicker'
import { Icon } from '../../core/ui/pictures/Icon'
import { MemoryImage } from '../../core/ui/pictures/MemoryImage'
import { Picture } from '../../core/ui/pictures/Picture'
import { errorText } from '../../core/ui/screens/errorText'
import type { Act } from '../../core/ui/screens/screenModel'
import { TapArea } from '../../core/ui/TapArea'
import styles from './AvatarButton.module.css'
import { CustomerService } from './customerService'

const customers = () => services.get(CustomerService)
const photos = () => services.get(MediaPickerService)

export async function uploadAvatar(photo: File, act: Act) {
  if (await act(() => customers().uploadAvatar(photo))) showSuccessSheet(t('customer.avatar.change_success'))
}

async function pick(from: 'pickImageFromCamera' | 'pickImageFromGallery', act: Act) {
  try {
    const photo = await photos()[from]('customer_avatar')
    if (photo) await uploadAvatar(photo, act)
  } catch (error) {
    const isRefused = error instanceof CameraPermissionError || error instanceof GalleryPermissionError
    if (!isRefused) return showErrorDialog(error)
    const confirmLabel = t('core.errors.media_picker.settings')
    if (await showQuestion({ message: errorText(error), confirmLabel })) await photos().openAppSettings()
  }
}

async function remove(act: Act) {
  if (await act(() => customers().removeAvatar())) showSuccessSheet(t('customer.avatar.remove_success'))
}

interface Props {
  /** As base64 text. */
  avatar: string | null
  act: Act
}

/** The member's picture, and the ways to another one. */
export function AvatarButton({ avatar, act }: Props) {
  const choose = async () => {
    const chosen = await showActions({
      title: t('customer.avatar.message'),
      cancelLabel: t('customer.avatar.cancel'),
      items: [
        {
          label: t('customer.avatar.camera'),
          name: 'avatar_camera_action',
          run: () => pick('pickImageFromCamera', act),
        },
        {
          label: t('customer.avatar.gallery'),
          name: 'avatar_gallery_action',
          run: () => pick('pickImageFromGallery', act),
        },
        ...(avatar
          ? [
              {
                label: t('customer.avatar.remove'),
                name: 'avatar_remove_action',
                destructive: true,
                run: () => remove(act),
              },
            ]
          : []),
      ],
    })
    await chosen?.run()
  }
  return (
    <TapArea
      name="customer_avatar"
      data-key="customer_profile_screen_avatar"
      aria-label={t('customer.avatar.message')}
      className={styles.avatar}
      onClick={choose}
    >
      <MemoryImage base64={avatar} placeholder={<Picture name="customer/avatar" />} />
      <Icon name="customer/avatar_plus" />
    </TapArea>
  )
}
