import { Field } from '../../core/ui/fields/field'
import type { Examples } from '../../gallery/examples'
import { PointsRangeSection } from './PointsRangeSection'

export default {
  'Price range of the rewards': <PointsRangeSection start={new Field('500')} end={new Field('')} max={5000} />,
} satisfies Examples
