import type { Examples } from '../../gallery/examples'
import { CloseButton } from './CloseButton'
import { IconButton } from './IconButton'

export default {
  IconButton: <IconButton icon="core/information_icon" label="Info" />,
  'IconButton with badge': <IconButton icon="core/information_icon" label="Filter" badge={120} />,
  'IconButton round': <IconButton look="round" icon="core/information_icon" label="Nachrichten" badge={2} />,
  'IconButton floating': <IconButton look="floating" icon="core/information_icon" label="Legende" />,
  CloseButton: <CloseButton close={() => {}} />,
  'CloseButton of a sheet': <CloseButton round close={() => {}} />,
} satisfies Examples
