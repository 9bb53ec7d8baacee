import { type ImgHTMLAttributes, useState } from 'react'
import { fileAddress } from '../network/apiClient'
import { Picture } from './Picture'

interface Props extends Omit<ImgHTMLAttributes<HTMLImageElement>, 'src' | 'alt'> {
  /** The file's path at the platform. */
  file: string | null
}

/** A picture from the platform; the brand's ring stands in where there is none. */
export function RemoteImage({ file, ...rest }: Props) {
  const [failed, setFailed] = useState(false)
  if (!file || failed) return <Picture name="core/placeholder_small" size={163} />
  return <img src={fileAddress(file)} alt="" loading="lazy" onError={() => setFailed(true)} {...rest} />
}
