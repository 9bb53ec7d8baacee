import { Bones, type Part } from '../../core/ui/screens/Skeletons'

const heading = { width: '45%', height: 20 }
const section: readonly Part[] = [heading, [4, 4]]

/** Sign and address, pictures, what the station offers, its hours. */
export const LocationDetailsSkeleton = () => (
  <Bones
    of={[[{ width: 95, height: 95 }, 4], [{ height: 120 }, { height: 120 }], ...section, ...section, ...section]}
  />
)
