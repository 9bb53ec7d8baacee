import type { IconName } from '../../../../assets/catalogue/icons'
import { Changing } from '../../changing'
import { quietMoment } from '../../files/quietMoment'
import { inTurn } from '../../inTurn'
import { scaledImageName } from './cmsImageAlias'
import { cmsImages } from './cmsImages'

/** The addresses of the editors' own icons, by the names of those whose place they take. */
const found = new Map<IconName, string>()
const asked = new Set<IconName>()
const next = inTurn()

const aliasOf = (name: IconName) => scaledImageName(name.replace('/', '_'), devicePixelRatio)

export const cmsIcons = new Changing()
export const cmsIconAddress = (name: IconName) => found.get(name) ?? cmsImages()?.ready(aliasOf(name))

/** Once in a run, when there is nothing more urgent: nearly always there is none. */
export function askForIcon(name: IconName) {
  const images = cmsImages()
  if (!images || asked.has(name)) return
  asked.add(name)
  const ask = () =>
    new Promise<void>((resolve) => {
      images.watchReplacement(aliasOf(name)).subscribe({
        next(icon) {
          // It stays on the page for as long as that lives.
          found.set(name, URL.createObjectURL(icon))
          cmsIcons.changed()
        },
        error: () => resolve(),
        complete: resolve,
      })
    })
  next(() => quietMoment().then(ask))
}
