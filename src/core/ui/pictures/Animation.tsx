import type { AnimationItem } from 'lottie-web'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { type AnimationName, animationSizes } from '../../../../assets/catalogue/animationSizes'
import { cmsFilm } from './cmsFilm'

export type { AnimationName }

interface Props {
  name: AnimationName
  /** Its width; without one, the animation has its natural size. */
  size?: number
  loop?: boolean
  /** Stands in its place until it plays. */
  until?: ReactNode
  /** For who drives it frame by frame: it waits at the first one. */
  onLoaded?: (film: AnimationItem) => void
}

const films = import.meta.glob<{ default: object }>('../../../../assets/out/animations/**/*.json')

async function load(name: AnimationName) {
  const theme = matchMedia('(prefers-color-scheme: dark)').matches ? '_dark' : ''
  const [player, film] = await Promise.all([import('lottie-web/build/player/lottie_light'), cmsFilm(name)])
  if (film) return { player: player.default, animationData: film }
  const builtIn = await films[`../../../../assets/out/animations/${name}${theme}.json`]!()
  // The player writes into what it plays.
  return { player: player.default, animationData: structuredClone(builtIn.default) }
}

/** For what can't do without its animation: fails where that can't be fetched. */
export async function prepareAnimation(name: AnimationName) {
  await load(name)
}

/** An animation of the catalogue, or the editors' own in its place, fetched with its player when it first shows. With reduced motion it stands still. */
export function Animation({ name, size, loop = false, until, onLoaded }: Props) {
  const [isThere, setThere] = useState(false)
  const place = useRef<HTMLDivElement>(null)
  const loaded = useRef(onLoaded)
  loaded.current = onLoaded
  useEffect(() => {
    let film: AnimationItem | undefined
    let gone = false
    const play = ({ player, animationData }: Awaited<ReturnType<typeof load>>) => {
      if (gone || !place.current) return
      const driven = loaded.current
      const still = matchMedia('(prefers-reduced-motion: reduce)').matches
      film = player.loadAnimation({
        container: place.current,
        renderer: 'svg',
        loop,
        autoplay: !driven && !still,
        animationData,
      })
      setThere(true)
      if (driven) driven(film)
      else if (still) film.goToAndStop(film.totalFrames - 1, true)
    }
    // Without a network its place stays empty: the words beside it say what happens.
    load(name).then(play, () => undefined)
    return () => {
      gone = true
      film?.destroy()
    }
  }, [name, loop])
  const [width, height] = animationSizes[name]
  // As a grid it is no higher once the film has come.
  const style = { display: 'grid', width: size ?? width, maxWidth: '100%', aspectRatio: width / height }
  return (
    <div ref={place} style={style} aria-hidden="true">
      {!isThere && until}
    </div>
  )
}
