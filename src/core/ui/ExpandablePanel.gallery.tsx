import type { Examples } from '../../gallery/examples'
import { AddTile } from './AddTile'
import { Card } from './Card'
import { ExpandablePanel } from './ExpandablePanel'
import { ExpandableText } from './ExpandableText'
import { SwipeableRow } from './SwipeableRow'

const words = 'Kauf vor 11 Uhr ein belegtes Brötchen, und Kaffee, Cappuccino oder Tee gibt es gratis dazu. '

export default {
  ExpandablePanel: (
    <ExpandablePanel title="Konto" initiallyExpanded>
      <p style={{ padding: 16 }}>Mein Konto</p>
    </ExpandablePanel>
  ),
  'ExpandableText, long': <ExpandableText lines={3}>{words.repeat(4)}</ExpandableText>,
  'ExpandableText, short': <ExpandableText lines={3}>{words}</ExpandableText>,
  SwipeableRow: (
    <SwipeableRow
      label="Deine Punkte sind da"
      actions={[
        { icon: 'core/check', text: 'Gelesen', run() {} },
        { icon: 'core/delete_icon', text: 'Löschen', destructive: true, run() {} },
      ]}
    >
      <Card>Deine Punkte sind da</Card>
    </SwipeableRow>
  ),
  AddTile: <AddTile onClick={() => {}}>Zahlungsmethode hinzufügen</AddTile>,
} satisfies Examples
