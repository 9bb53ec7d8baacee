import { CardsSkeleton, type Part } from '../../core/ui/screens/Skeletons'

const line: Part = [
  { width: '70%', height: 14 },
  { width: '30%', height: 14 },
]
const order: readonly Part[] = [
  [
    { width: 48, height: 16 },
    { width: 156, height: 16 },
  ],
  line,
  line,
  line,
]

/** Each order with its number and date over what was ordered, at which price. */
export const OrdersSkeleton = () => <CardsSkeleton cards={[order, order, order]} />
