import type { Examples } from '../../gallery/examples'
import { Button } from './Button'

export default {
  Button: <Button onClick={() => {}}>Weiter</Button>,
} satisfies Examples
