import type { Examples } from '../../../gallery/examples'
import { Icon } from '../pictures/Icon'
import { ScreenHead } from './ScreenHead'

export default {
  ScreenHead: (
    <ScreenHead>
      <Icon name="orders/order_completed" size={32} />
      <h2>ID: 61039</h2>
    </ScreenHead>
  ),
} satisfies Examples
