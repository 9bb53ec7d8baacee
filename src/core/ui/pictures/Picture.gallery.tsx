import { icons } from '../../../../assets/catalogue/icons'
import { pictureSizes } from '../../../../assets/catalogue/pictureSizes'
import type { Examples } from '../../../gallery/examples'
import { Icon, type IconName } from './Icon'
import { Picture, type PictureName } from './Picture'

const names = <Name extends string>(catalogue: Record<Name, unknown>) => Object.keys(catalogue) as Name[]

export default {
  'Every icon': names<IconName>(icons).map((name) => (
    <span key={name} title={name}>
      <Icon name={name} size={32} />
    </span>
  )),
  'Every picture': names<PictureName>(pictureSizes).map((name) => (
    <span key={name} title={name}>
      <Picture name={name} />
    </span>
  )),
} satisfies Examples
