import { useContext, useEffect, useState } from 'react'
import { defer, switchMap } from 'rxjs'
import { type PictureName, pictureSizes } from '../../../../assets/catalogue/pictureSizes'
import { quietMoment } from '../../files/quietMoment'
import { locale } from '../../translations/texts'
import { IsShown } from '../screens/isShown'
import { cmsImageAlias } from './cmsImageAlias'
import { cmsImages } from './cmsImages'
import { pictureFor } from './pictureFor'

export type { PictureName }

interface Props {
  name: PictureName
  /** Its width; without one, the picture has its natural size. */
  size?: number
  className?: string
  /** What it says, where no text beside it does. */
  alt?: string
  /** On dark ground in both themes. */
  dark?: boolean
  /** Fetched before it shows, such as the next page's. */
  eager?: boolean
  'data-key'?: string
}

/** The address of a picture, for what is no `<Picture>`: a marker on the map, a background. */
export const pictureAddress = (name: PictureName, dark = false) =>
  `${import.meta.env.PICTURES}/${pictureFor(name, locale())}${dark ? '_dark' : ''}.svg`

/** What stands in when the network is missing can't come over it. While the page holds these, it shows them without asking. */
const atHand: HTMLImageElement[] = []
export function keepPicturesAtHand() {
  const images = cmsImages()
  for (const name of ['core/placeholder_small', 'core/error_large', 'core/error_small'] as const) {
    const image = new Image()
    image.src = pictureAddress(name, isDark())
    atHand.push(image)
    images?.watchReplacement(aliasNow(name)).subscribe({ error: () => undefined })
  }
}

/** The name of the editors' own picture for this screen. */
export const aliasNow = (name: PictureName, dark = isDark()) =>
  cmsImageAlias(name, { dark, language: locale(), density: devicePixelRatio })

/**
 * A picture of the catalogue, in its variant for the theme and the language, or what the editors have put in its place.
 * It is fetched when it shows.
 */
export function Picture({ name, size, className, alt = '', dark, eager, ...rest }: Props) {
  const [width, height] = pictureSizes[name]
  const shown = size ?? width
  const [replacement, giveUp] = useReplacement(name, dark)
  return (
    <picture>
      {!replacement && !dark && <source srcSet={pictureAddress(name, true)} media="(prefers-color-scheme: dark)" />}
      <img
        src={replacement ?? pictureAddress(name, dark)}
        width={shown}
        height={Math.round((shown * height) / width)}
        className={className}
        alt={alt}
        loading={eager ? 'eager' : 'lazy'}
        onLoad={reveal}
        onError={replacement ? giveUp : hide}
        {...rest}
      />
    </picture>
  )
}

/** Its place stays, without the browser's sign for a broken picture. */
const hide = ({ currentTarget }: { currentTarget: HTMLImageElement }) => {
  currentTarget.style.visibility = 'hidden'
}
/** Another one has come there, such as the editors'. */
const reveal = ({ currentTarget }: { currentTarget: HTMLImageElement }) => {
  currentTarget.style.visibility = ''
}

const isDark = () => matchMedia('(prefers-color-scheme: dark)').matches

/** The address of the editors' own picture, once it is here. The built-in one never waits for it. */
function useReplacement(name: PictureName, dark = isDark()) {
  const images = cmsImages()
  const alias = aliasNow(name, dark)
  const isShown = useContext(IsShown)
  const [found, setFound] = useState({ alias, address: images?.ready(alias) })
  useEffect(() => {
    if (!images || !isShown) return
    const subscription = defer(quietMoment)
      .pipe(switchMap(() => images.watchReplacement(alias)))
      .subscribe({
        next: () => setFound({ alias, address: images.ready(alias) }),
        // Nearly always there is none.
        error: () => undefined,
      })
    return () => subscription.unsubscribe()
  }, [images, alias, isShown])
  const giveUp = () => {
    images?.refuse(alias)
    setFound({ alias, address: undefined })
  }
  return [found.alias === alias ? found.address : images?.ready(alias), giveUp] as const
}
