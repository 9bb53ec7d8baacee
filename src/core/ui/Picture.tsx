import { type PictureName, pictureSizes } from '../../../assets/catalogue/pictureSizes'
import { locale } from '../translations/texts'
import { pictureFor } from './pictureFor'

export type { PictureName }

interface Props {
  name: PictureName
  /** Its width; without one, the picture has its natural size. */
  size?: number
  className?: string
  /** Fetched before it shows, such as the next page's. */
  eager?: boolean
}

/** The address of a picture, for what is no `<Picture>`: a marker on the map, a background. */
export const pictureAddress = (name: PictureName, dark = false) =>
  `${import.meta.env.PICTURES}/${pictureFor(name, locale())}${dark ? '_dark' : ''}.svg`

/** A picture of the catalogue, in its variant for the theme and the language. It is fetched when it shows. */
export function Picture({ name, size, className, eager }: Props) {
  const [width, height] = pictureSizes[name]
  const shown = size ?? width
  return (
    <picture>
      <source srcSet={pictureAddress(name, true)} media="(prefers-color-scheme: dark)" />
      <img
        src={pictureAddress(name)}
        width={shown}
        height={Math.round((shown * height) / width)}
        className={className}
        alt=""
        loading={eager ? 'eager' : 'lazy'}
      />
    </picture>
  )
}
