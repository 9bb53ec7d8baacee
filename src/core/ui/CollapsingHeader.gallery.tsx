import type { Examples } from '../../gallery/examples'
import { Card } from './Card'
import { CollapsingHeader } from './CollapsingHeader'
import { IconButton } from './IconButton'
import { Picture } from './Picture'

export default {
  'CollapsingHeader with two pictures': (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it
    <section tabIndex={0} aria-label="Reifencheck gratis" style={{ height: 480, overflow: 'auto' }}>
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
    </section>
  ),
} satisfies Examples
