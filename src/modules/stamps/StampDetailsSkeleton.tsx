import { Bone } from '../../core/ui/Bone'
import { CardsSkeleton } from '../../core/ui/screens/Skeletons'
import { StampCardSkeleton } from './StampCard'

/** A picture over what the card is for, then its stamps. */
export const StampDetailsSkeleton = () => (
  <>
    <div style={{ aspectRatio: '1' }}>
      <Bone height="100%" />
    </div>
    <CardsSkeleton cards={[[{ width: '70%', height: 20 }, 3]]} />
    <div style={{ padding: '0 16px' }}>
      <StampCardSkeleton />
    </div>
  </>
)
