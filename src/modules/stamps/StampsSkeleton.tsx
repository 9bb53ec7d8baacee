import { Bone } from '../../core/ui/Bone'
import { CardsSkeleton } from '../../core/ui/Skeletons'

const stamp = { height: 56 }
const stamps = [stamp, stamp, stamp, stamp]

/** A picture over what the stamps are for, then the cards to fill. */
export const StampsSkeleton = () => (
  <>
    <div style={{ aspectRatio: '1' }}>
      <Bone height="100%" />
    </div>
    <CardsSkeleton
      cards={[
        [{ width: '70%', height: 20 }, 3],
        [1, stamps, stamps],
        [1, stamps],
      ]}
    />
  </>
)
