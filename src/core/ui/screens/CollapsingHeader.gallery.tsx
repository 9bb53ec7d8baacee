import type { Examples } from '../../../gallery/examples'
import { Card } from '../Card'
import { IconButton } from '../IconButton'
import { Picture } from '../pictures/Picture'
import { CollapsingHeader } from './CollapsingHeader'
import { PullToRefresh } from './PullToRefresh'

export default {
  'CollapsingHeader with two pictures': (
    <section style={{ display: 'flex', height: 480 }}>
      <PullToRefresh refresh={async () => {}}>
        <CollapsingHeader
          title="Reifencheck gratis"
          actions={<IconButton icon="core/information_icon" label="Info" look="floating" />}
        >
          <Picture name="core/placeholder_small" size={390} />
          <Picture name="core/error_large" size={390} />
        </CollapsingHeader>
        <div style={{ height: 500, padding: 16 }}>
          <Card>Gültig bis 30.06.2026</Card>
        </div>
      </PullToRefresh>
    </section>
  ),
} satisfies Examples
