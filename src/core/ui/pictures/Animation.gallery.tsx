import { animationSizes } from '../../../../assets/catalogue/animationSizes'
import type { Examples } from '../../../gallery/examples'
import { Animation, type AnimationName } from './Animation'

export default {
  'Every animation': (Object.keys(animationSizes) as AnimationName[]).map((name) => (
    <Animation key={name} name={name} loop />
  )),
} satisfies Examples
