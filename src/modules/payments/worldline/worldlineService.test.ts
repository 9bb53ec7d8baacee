import { of } from 'rxjs'
import { expect, test } from 'vitest'
import { CountriesRepository } from '../../../core/reference/countries'
import { CurrenciesRepository } from '../../../core/reference/currencies'
import { services } from '../../../core/services'
import { PaymentsRepository } from '../paymentsRepository'
import { WorldlineService } from './worldlineService'

test.each([
  ['DEU', 'DE'],
  ['276', 'DE'],
  ['DE', 'DE'],
  ['XYZ', 'XYZ'],
])('the provider is asked about the country %s as %s', async (code, asked) => {
  const page = { assetUrl: 'https://provider.example', customerId: '7' }
  const register = (key: abstract new (...args: never[]) => unknown, made: object) => services.lazy(key, () => made)
  register(CurrenciesRepository, { watchDefaultCurrency: () => of({ code: 'EUR' }) })
  register(CountriesRepository, { watchDefaultCountry: () => of({ code }) })
  register(PaymentsRepository, {
    merchant: { watch: () => of({ type: 'WORLDLINE' }) },
    createMerchantSession: async () => ({ ...page, clientApiUrl: page.assetUrl, clientSessionId: '1' }),
  })
  expect((await new WorldlineService().openSession('m')).context.countryCode).toBe(asked)
})
