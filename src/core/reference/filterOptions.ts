import { combineLatest, distinctUntilChanged, map, type Observable, switchMap } from 'rxjs'
import { same } from '../database/model'
import { equalTo, evaluate } from '../database/query'
import { services } from '../services'
import { AttributesRepository, VyrAttributeDatabaseModel } from './attributes'
import { DictionariesRepository } from './dictionaries'
import { ParametersService } from './parametersService'
import { PartnersRepository, VyrPartnerDatabaseModel } from './partners'
import { TagsRepository } from './tags'

/** What a member can narrow a list to. */
export interface FilterOption {
  /** The code by which the filter finds it. */
  value: string
  label: string
  selected: boolean
}

interface Entry {
  code: string
  name?: string | null
}

type Items<T> = Observable<readonly T[]>
type CodesOf<T> = (item: T) => readonly (string | null | undefined)[]

const options = (entries: readonly Entry[]) =>
  entries.map(({ code, name }): FilterOption => ({ value: code, label: name ?? '', selected: false }))

/** Offers only what occurs in the list, and follows it. */
const occurring = <T>(items: Items<T>, codesOf: CodesOf<T>, entries: Items<Entry>) =>
  combineLatest([items.pipe(map((all) => new Set(all.flatMap(codesOf)))), entries]).pipe(
    map(([codes, all]) => options(all.filter(({ code }) => codes.has(code)))),
    distinctUntilChanged((a, b) => same(a, b)),
  )

/** What the programme has named of the stations' fuels and services. */
export const attributesOfStations = () =>
  services
    .get(AttributesRepository)
    .attributes.watch('L')
    .pipe(
      map((all) =>
        evaluate(VyrAttributeDatabaseModel, all, { filter: equalTo('visible', true), sort: [['name', 'asc']] }),
      ),
    )

interface WithAttributes {
  attributes: readonly { code: string | null }[] | null
}

/** The fuels or the services of the listed stations. */
export const attributeOptions = (kind: 'FUEL' | 'SERVICE', stations: Items<WithAttributes>) =>
  occurring(
    stations,
    ({ attributes }) => attributes?.map(({ code }) => code).filter((code) => code?.startsWith(kind)) ?? [],
    attributesOfStations(),
  )

/** All fuels or services that the editors let members choose from, whatever the stations have. */
export const allAttributeOptions = (kind: 'Fuel' | 'Service') =>
  services
    .get(ParametersService)
    .watch('LOCATIONS_FILTER_ATTRIBUTES_REGEX')
    .pipe(
      switchMap((shown) =>
        attributesOfStations().pipe(
          map((all) => options(all.filter(({ code }) => code.startsWith(kind) && (!shown || shown.test(code))))),
        ),
      ),
    )

/** The partners of the listed stations, offers, rewards or bookings. */
export const partnerOptions = <T>(items: Items<T>, codeOf: (item: T) => string | null) =>
  occurring(
    items,
    (item) => [codeOf(item)],
    services
      .get(PartnersRepository)
      .watchActive()
      .pipe(map((all) => evaluate(VyrPartnerDatabaseModel, all, { sort: [['name', 'asc']] }))),
  )

/** Types or states that occur in the list, in the dictionary's own order. */
export const dictionaryOptions = <T>(dictionary: string, items: Items<T>, codeOf: (item: T) => string | null) =>
  occurring(
    items,
    (item) => [codeOf(item)],
    services
      .get(DictionariesRepository)
      .dictionary.watch(dictionary)
      .pipe(map((found) => found?.items.map(({ code, value }) => ({ code, name: value })) ?? [])),
  )

/** "L": stations, "R": rewards. */
export const tagOptions = (domain: string) =>
  services
    .get(TagsRepository)
    .watchTagsOf(domain)
    .pipe(map((all) => options(all.map(({ code }) => ({ code, name: code })))))
