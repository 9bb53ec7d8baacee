import { combineLatest, map } from 'rxjs'
import { optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { listResource } from '../network/resource'
import { services } from '../services'
import { ParametersService } from './parametersService'

export class VyrCurrencyDatabaseModel extends defineModel(
  'VyrCurrencyDatabaseModel',
  () => ({ code: text({ required: true }), name: optional(text()), symbol: optional(text()) }),
  { id: 'code', boundTo: 'programme' },
) {}

export class CurrenciesRepository {
  readonly currencies = listResource(VyrCurrencyDatabaseModel, () => ({ client: 'platform', path: '/currencies' }))

  /** The currency of money that names none. */
  watchDefaultCurrency() {
    const parameters = services.get(ParametersService)
    return combineLatest([
      this.currencies.watch(),
      parameters.watch('DEFAULT_CURRENCY'),
      parameters.watch('DEFAULT_CURRENCY_SYMBOL'),
    ]).pipe(map(([all, code, symbol]) => defaultCurrency(all, code, symbol)))
  }
}

function defaultCurrency(all: readonly VyrCurrencyDatabaseModel[], code: string | null, symbol: string | null) {
  const known = code === null ? undefined : all.find((one) => one.code === code)
  if (known) return known
  if (symbol === null) return all[0] ?? null
  return new VyrCurrencyDatabaseModel({ code: code ?? '', name: code, symbol })
}
