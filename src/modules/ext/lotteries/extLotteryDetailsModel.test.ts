import { of } from 'rxjs'
import { expect, test } from 'vitest'
import { ParametersService } from '../../../core/reference/parametersService'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { CustomerService } from '../../customer/customerService'
import { ExtLotteryDetailsModel } from './extLotteryDetailsModel'

test.each([
  ['https://ruvo.example/a?b="1"&c', 'und die <a href="https://ruvo.example/a?b=&quot;1&quot;&amp;c">Teilnahme'],
  ['', 'und die Teilnahme'],
])('the terms name the whole text at %j', (link, words) => {
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
  services.lazy(ParametersService, () => ({ watch: () => of(link) }) as unknown as ParametersService)
  services.lazy(CustomerService, () => ({ watchCustomer: () => of(null) }) as unknown as CustomerService)
  const model = new ExtLotteryDetailsModel({ code: 'L1' })
  model.reload()
  expect(model.terms).toContain(words)
  expect(model.terms).not.toContain('[')
})
