import { expect, test } from 'vitest'
import { PartnerCardConfig } from '../../../core/configuration'
import { services } from '../../../core/services'
import { Customer } from '../../customer/customer'
import { brandCompletion } from '../../customer/profileCompletion'
import { extIdentifiersSetup } from '../../identifiers/routes'
import { entrySteps } from './entrySteps'

test.each([
  ['https://partner.example', true],
  ['', false],
])('a member is asked to link a card only where a page for it is: %j', (linkPage, asked) => {
  services.lazy(PartnerCardConfig, () => new PartnerCardConfig({ linkPage }))
  const member = new Customer({ id: 1, firstName: 'Nina', lastName: 'Wolf' })
  const step = entrySteps.find(({ page }) => page === extIdentifiersSetup)
  expect(step?.isDue(member, new Set())).toBe(asked)
  expect(brandCompletion(member, true).complete).toBe(!asked)
})
