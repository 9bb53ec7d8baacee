import type { Examples } from '../../gallery/examples'
import { IdentifierCard } from './IdentifiersSheet'

const card = { number: '7046000012345678', name: 'Erika Mustermann' }

export default {
  'Card of a member with a tier': (
    <IdentifierCard card={{ ...card, tier: { name: 'Active', priority: 2 } }} type="qr" />
  ),
  'Card of a member without a tier': <IdentifierCard card={{ ...card, tier: null }} type="code128" />,
} satisfies Examples
