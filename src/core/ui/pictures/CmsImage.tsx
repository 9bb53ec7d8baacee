import { type ImgHTMLAttributes, useState } from 'react'
import { CmsImagesService } from '../../files/stores'
import { services } from '../../services'
import { attachmentIdFromUrl, scaledImageName } from './cmsImageAlias'
import { StoredImage } from './StoredImage'

interface Props extends Omit<ImgHTMLAttributes<HTMLImageElement>, 'src' | 'alt' | 'onError'> {
  /** Where the editors' content says that the picture is; its bare name does as well. */
  address: string | null
}

/** A picture in the editors' content, as sharp as the screen; nothing where there is none. */
export function CmsImage({ address, ...rest }: Props) {
  const [failed, setFailed] = useState<string>()
  const id = attachmentIdFromUrl(address)
  if (!id || failed === id) return null
  const store = services.get(CmsImagesService)
  const file = scaledImageName(id, devicePixelRatio)
  return <StoredImage key={file} store={store} file={file} fail={() => setFailed(id)} {...rest} />
}
