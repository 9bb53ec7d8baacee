import '../assets/out/theme.css'
import '../src/core/ui/theme/base.css'
import { createRoot } from 'react-dom/client'
import { Card } from '../src/core/ui/Card'
import { ItemList } from '../src/core/ui/lists/ItemList'
import { LabelRow } from '../src/core/ui/lists/LabelRow'

const rows = Array.from({ length: Number(location.hash.slice(1)) }, (_, at) => at)

createRoot(document.getElementById('app')!).render(
  <main style={{ height: '100vh', overflow: 'auto', padding: 16 }}>
    <ItemList items={rows} id={(row) => row} gap={12}>
      {(row) => (
        <Card>
          <LabelRow icon="core/notifications_icon" label={`Zeile ${row}`} value="1.284 Punkte" onClick={() => {}} />
        </Card>
      )}
    </ItemList>
  </main>,
)
