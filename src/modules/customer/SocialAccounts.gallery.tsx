import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import type { Examples } from '../../gallery/examples'
import { SocialAccounts } from './SocialAccounts'

const get = async () => 'https://partner.example/login'
services.lazy(ParametersService, () => ({ get, known: get }) as unknown as ParametersService)

export default {
  'Accounts at partners': <SocialAccounts customer={{ socialsConnected: ['A'] }} act={async () => true} />,
} satisfies Examples
