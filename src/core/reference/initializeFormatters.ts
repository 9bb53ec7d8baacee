import type { Observable } from 'rxjs'
import { logger } from '../device/logger'
import { units } from '../format/units'
import { services } from '../services'
import { CurrenciesRepository } from './currencies'
import { DictionariesRepository } from './dictionaries'
import { ParametersService } from './parametersService'

const log = logger('Formatters')

/** From when the programme has told how it names its money, points and distances, they are written so. */
export function initializeFormatters() {
  const currencies = services.get(CurrenciesRepository)
  const dictionaries = services.get(DictionariesRepository)
  follow(currencies.currencies.watch(), (all) => {
    units.currencies = all
  })
  follow(currencies.watchDefaultCurrency(), (currency) => {
    units.defaultCurrency = currency
  })
  follow(dictionaries.dictionary.watch('POINT_TYPES'), (types) => {
    units.pointTypes = types?.items ?? []
  })
  follow(services.get(ParametersService).watch('DISTANCE_SYSTEM_OF_UNITS'), (system) => {
    units.imperial = system === 'imperial'
  })
}

const follow = <T>(stream: Observable<T>, next: (value: T) => void) =>
  stream.subscribe({ next, error: (error) => log.warning(`Units stay as they are: ${error}`) })
