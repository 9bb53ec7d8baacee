import type { Examples } from '../../gallery/examples'
import { Button } from './Button'
import { Card } from './Card'
import { SectionHeading } from './SectionHeading'
import { BottomPanel } from './screens/BottomPanel'

export default {
  Card: <Card>Ruvo Lindenallee</Card>,
  'Card to tap': <Card onClick={() => {}}>Ruvo Am Hafen</Card>,
  SectionHeading: (
    <SectionHeading count={6} showAll={() => {}}>
      Verfügbare Coupons
    </SectionHeading>
  ),
  BottomPanel: (
    <BottomPanel>
      <Button>Aktivieren</Button>
    </BottomPanel>
  ),
} satisfies Examples
