import type { Examples } from '../../../gallery/examples'
import { DetailSkeleton, FactsSkeleton, FormSkeleton, ListSkeleton, TextSkeleton } from './Skeletons'

export default {
  'Skeleton of a list': <ListSkeleton rows={3} />,
  'Skeleton of facts': <FactsSkeleton cards={[3]} />,
  'Skeleton of details': <DetailSkeleton wide />,
  'Skeleton of a form': <FormSkeleton fields={2} />,
  'Skeleton of a document': <TextSkeleton />,
} satisfies Examples
