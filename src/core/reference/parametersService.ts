import { defer, distinctUntilChanged, firstValueFrom, map, type Observable, Subscription } from 'rxjs'
import { AppConfig } from '../configuration'
import { CmsParameterDatabaseModel, CmsParametersRepository } from '../content/parameters'
import { DatabaseService } from '../database/database'
import { stringHash } from '../database/model'
import { logger } from '../device/logger'
import { inTurn } from '../inTurn'
import { services } from '../services'
import { CurrenciesRepository } from './currencies'
import { DictionariesRepository } from './dictionaries'
import { type ParameterName, type ParameterValue, parameters, readParameter } from './parameters'
import { ParametersRepository, VyrParameterDatabaseModel } from './parametersRepository'
import { PasswordPolicyRepository } from './passwordPolicies'

const log = logger('ParametersService')
const dictionaries = ['LANGUAGES', 'POINT_TYPES']
const names = Object.keys(parameters) as ParameterName[]

/** The settings that the back ends deliver, by name, each as what its text means. */
export class ParametersService {
  #intervals = new Subscription()
  /** With poor reception, dozens of calls at once would keep the member's own waiting. */
  readonly #behind = inTurn(3)

  /** What is stored, or else the default, at once; then each change. Never fails. */
  watch<N extends ParameterName>(name: N): Observable<ParameterValue<N>> {
    const model = parameters[name].source === 'cms' ? CmsParameterDatabaseModel : VyrParameterDatabaseModel
    return defer(() => {
      this.fresh(name).catch((error) => log.severe(`${name} can't be fetched`, error))
      return services.get(DatabaseService).watchById<{ value: string | null }>(model, stringHash(name))
    }).pipe(
      map((stored) => stored?.value),
      distinctUntilChanged(),
      map((value) => readParameter(name, value)),
    )
  }

  /** One value, fetched if it never was; the default when that fails, or takes so long that a page would stand still. */
  async get<N extends ParameterName>(name: N): Promise<ParameterValue<N>> {
    const late = new Promise<void>((resolve) => setTimeout(resolve, 5000)).then(() => readParameter(name, null))
    return Promise.race([this.known(name).catch(() => readParameter(name, null)), late])
  }

  /** The same for what must not be guessed: fails when it was never fetched and can't be now. */
  async known<N extends ParameterName>(name: N): Promise<ParameterValue<N>> {
    const stored: Observable<{ value: string | null } | null> =
      parameters[name].source === 'cms'
        ? services.get(CmsParametersRepository).watchParameter(name)
        : services.get(ParametersRepository).parameter.watch(name)
    return readParameter(name, (await firstValueFrom(stored))?.value)
  }

  /** For decisions that must not rest on an old value or a guess: fails where the others give the default. */
  async fresh<N extends ParameterName>(name: N): Promise<ParameterValue<N>> {
    if (parameters[name].source === 'cms') await services.get(CmsParametersRepository).refreshParameter(name)
    else await services.get(ParametersRepository).parameter.refreshIfOld(name)
    return this.get(name)
  }

  /** At the start and on return to the app. Waits for nothing. */
  refreshReferenceData() {
    const { dictionary } = services.get(DictionariesRepository)
    const running = [
      ...names.filter((name) => parameters[name].start).map((name) => this.#behind(() => this.fresh(name))),
      ...dictionaries.map((code) => this.#behind(() => dictionary.refreshIfOld(code))),
      this.#behind(() => services.get(PasswordPolicyRepository).policies.refreshIfOld()),
      this.#behind(() => services.get(CurrenciesRepository).currencies.refreshIfOld()),
    ]
    for (const one of running) one.catch((error) => log.warning(`Refreshing reference data failed: ${error}`))
  }

  /** What the first screens need: fetched where nothing is stored yet. Done when all is there or has failed. */
  async preloadReferenceData() {
    this.#followIntervals()
    const { dictionary } = services.get(DictionariesRepository)
    await Promise.allSettled([
      ...names.filter((name) => parameters[name].start === 'preload').map((name) => this.#behind(() => this.get(name))),
      ...dictionaries.map((code) => this.#behind(() => firstValueFrom(dictionary.watch(code)))),
      this.#behind(() => firstValueFrom(services.get(CurrenciesRepository).currencies.watch())),
    ])
  }

  #followIntervals() {
    this.#intervals.unsubscribe()
    this.#intervals = new Subscription()
    const config = services.get(AppConfig)
    this.#intervals.add(
      this.watch('MODELS_TIME_TO_UPDATE').subscribe((seconds) => {
        config.resourceRefreshInterval = seconds * 1000
      }),
    )
    this.#intervals.add(
      this.watch('LOCATIONS_TIME_TO_UPDATE').subscribe((seconds) => {
        config.locationsRefreshInterval = seconds * 1000
      }),
    )
  }
}
