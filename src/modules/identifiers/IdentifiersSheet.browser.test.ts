import { firstValueFrom, of, throwError } from 'rxjs'
import { expect, test } from 'vitest'
import { services } from '../../core/services'
import { CustomerService } from '../customer/customerService'
import { watchCards } from './IdentifiersSheet'
import { IdentifiersRepository } from './identifiersRepository'

test('the card is there for the till without its tier and the member’s name', async () => {
  const missing = () => throwError(() => new Error('No answer'))
  services.lazy<unknown>(IdentifiersRepository, () => ({
    watchIdentifiers: () => of([{ id: 1, identifierNo: '7046000012345678' }]),
  }))
  services.lazy<unknown>(CustomerService, () => ({ watchCustomer: missing, watchTier: missing }))
  expect(await firstValueFrom(watchCards())).toMatchObject([{ number: '7046000012345678', name: '', tier: null }])
})
