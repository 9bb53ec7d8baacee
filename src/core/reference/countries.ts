import { combineLatest, map } from 'rxjs'
import { byName } from '../database/byName'
import { long, optional, text } from '../database/fields'
import { defineModel } from '../database/model'
import { listResource } from '../network/resource'
import { services } from '../services'
import { ParametersService } from './parametersService'

export class VyrCountryDatabaseModel extends defineModel(
  'VyrCountryDatabaseModel',
  () => ({ code: text({ required: true }), name: optional(text({ json: 'value' })) }),
  { id: 'code', boundTo: 'programme' },
) {}

export class VyrCountryRegionDatabaseModel extends defineModel(
  'VyrCountryRegionDatabaseModel',
  () => ({
    regionId: long({ json: 'id' }),
    code: optional(text()),
    name: optional(text()),
    countryCode: optional(text()),
  }),
  { id: 'regionId', boundTo: 'programme' },
) {}

export class CountriesRepository {
  readonly countries = listResource(VyrCountryDatabaseModel, () => ({
    client: 'platform',
    path: '/dictionaries/COUNTRIES',
  }))
  readonly regions = listResource(VyrCountryRegionDatabaseModel, () => ({
    client: 'platform',
    path: '/country-regions',
  }))

  watchByName() {
    return this.countries.watch().pipe(map(byName))
  }

  /** The country that forms and payments start with; null where the programme names none. */
  watchDefaultCountry() {
    const wanted = services.get(ParametersService).watch('DEFAULT_COUNTRY')
    return combineLatest([this.countries.watch(), wanted]).pipe(
      map(([all, code]) =>
        code === null
          ? null
          : (all.find((one) => one.code === code) ?? new VyrCountryDatabaseModel({ code, name: code })),
      ),
    )
  }
}
