import { type Observable, retry, timer } from 'rxjs'
import { units } from '../format/units'
import { services } from '../services'
import { CurrenciesRepository } from './currencies'
import { DictionariesRepository } from './dictionaries'
import { ParametersService } from './parametersService'

/** From when the programme has told how it names its money, points and distances, they are written so. */
export function initializeFormatters() {
  const currencies = services.get(CurrenciesRepository)
  const dictionaries = services.get(DictionariesRepository)
  keep(currencies.currencies.watch(), (all) => {
    units.currencies = all
  })
  keep(currencies.watchDefaultCurrency(), (currency) => {
    units.defaultCurrency = currency
  })
  keep(dictionaries.dictionary.watch('POINT_TYPES'), (types) => {
    units.pointTypes = types?.items ?? []
  })
  keep(services.get(ParametersService).watch('DISTANCE_SYSTEM_OF_UNITS'), (system) => {
    units.imperial = system === 'imperial'
  })
}

/** What fails, such as without a network or at a log-in, is tried again, less and less often. */
const keep = <T>(stream: Observable<T>, next: (value: T) => void) =>
  stream
    .pipe(retry({ delay: (_, count) => timer(Math.min(2 ** count, 600) * 1000), resetOnSuccess: true }))
    .subscribe(next)
