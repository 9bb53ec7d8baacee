import { CardsSkeleton, type Part } from '../../../core/ui/screens/Skeletons'

const consent = (lines: number): Part => [lines, { width: 52, height: 32 }]

/** What each consent says, with its switch. */
export const ConsentsSkeleton = () => (
  <CardsSkeleton
    cards={[
      [{ width: '60%', height: 20 }, consent(4), consent(1), consent(1)],
      [consent(6), consent(6)],
    ]}
  />
)
