import { lastValueFrom } from 'rxjs'
import { type AnimationName, animationSizes } from '../../../../assets/catalogue/animationSizes'
import { CmsConfiguration } from '../../configuration'
import { quietMoment } from '../../files/quietMoment'
import { CmsAnimationsService } from '../../files/stores'
import { services } from '../../services'

export const aliasOf = (name: AnimationName) => name.replace('/', '_animation_')
export const cmsAnimations = () =>
  services.find(CmsConfiguration)?.cmsAnimationsEnabled ? services.find(CmsAnimationsService) : undefined

/** Fetches them all before one is needed: most play while the member waits for something else. */
export async function fetchCmsAnimations() {
  const animations = cmsAnimations()
  if (!animations) return
  await quietMoment()
  const names = Object.keys(animationSizes) as AnimationName[]
  await Promise.allSettled(names.map((name) => lastValueFrom(animations.watchReplacement(aliasOf(name)))))
}
