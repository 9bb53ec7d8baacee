import type { Examples } from '../../../gallery/examples'
import { IconButton } from '../IconButton'
import { Tabs } from '../Tabs'
import { TopBar } from './TopBar'

const back = () => {}
const tabs = [
  { name: 'map', text: 'Karte' },
  { name: 'list', text: 'Liste' },
]

export default {
  TopBar: <TopBar title="Einloggen" back={back} />,
  'TopBar, scrolled': <TopBar title="Bestelldetails" subtitle="ID: 61039" back={back} />,
  'TopBar cancel': <TopBar title="Code Bestätigung" look={{ cancel: 'core.common.cancel' }} back={back} />,
  'TopBar start, with tabs': (
    <TopBar
      title="Tankstellenfinder"
      look="start"
      back={back}
      actions={<IconButton icon="core/information_icon" label="Filter" badge={1} />}
    >
      <Tabs label="Tankstellenfinder" tabs={tabs} chosen="list" choose={back} />
    </TopBar>
  ),
  'TopBar close': <TopBar title="Zahlungsmethode hinzufügen" look="close" back={back} />,
} satisfies Examples
