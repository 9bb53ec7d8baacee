import type { Examples } from '../../gallery/examples'
import { AccountActions } from './AccountActions'

export default {
  'Ways out of the account': (
    <AccountActions act={async () => true} texts="customer.profile" farewell={() => ({ message: 'Bis bald' })} />
  ),
} satisfies Examples
