import { AnalyticsService, type AnalyticsTrace } from '../core/analytics'
import { unansweredSpending } from '../core/changes/spendingNotes'
import { AppConfig } from '../core/configuration'
import { diskFull } from '../core/database/database'
import { databaseLost } from '../core/database/encryptedStore'
import { ModelRegistry } from '../core/database/modelRegistry'
import { openDatabase } from '../core/database/openDatabase'
import { consoleLogOutput } from '../core/device/consoleLogOutput'
import { DeviceInfoService } from '../core/device/deviceInfo'
import { findPhone } from '../core/device/findPhone'
import { AppLifecycle } from '../core/device/lifecycle'
import { addLogOutput, setLogLevel } from '../core/device/logger'
import { logPhone } from '../core/device/logPhone'
import { registerPhone } from '../core/device/register'
import { quietMoment } from '../core/files/quietMoment'
import { CmsImagesService } from '../core/files/stores'
import type { DeepLinkReceiver } from '../core/navigation/deepLinkReceiver'
import { NavigationService, type Views } from '../core/navigation/navigationService'
import { PendingActionsService } from '../core/navigation/pendingActions'
import { initializeFormatters } from '../core/reference/initializeFormatters'
import { ParametersService } from '../core/reference/parametersService'
import { ProgramsRepository } from '../core/reference/programs'
import { services } from '../core/services'
import { LocalizationService } from '../core/translations/localizationService'
import { t } from '../core/translations/texts'
import { fetchCmsAnimations } from '../core/ui/pictures/cmsAnimation'
import { keepIconsAtHand } from '../core/ui/pictures/Icon'
import { keepPicturesAtHand } from '../core/ui/pictures/Picture'
import { showSnackbar } from '../core/ui/screens/snackbar'
import { refreshCmsTheme, watchCmsTheme } from '../core/ui/theme/cmsTheme'
import { startMeasuring } from '../modules/analytics/startMeasuring'
import { AuthorizationService } from '../modules/authorization/authorizationService'
import { UserSessionService } from '../modules/authorization/userSessionService'
import { CmsProjectsRepository } from '../modules/cms/projects'
import { askForMemberHome } from '../modules/home/navigationAlias'
import { readHome } from '../modules/home/readHome'
import { identifiers } from '../modules/identifiers/routes'
import { NotificationsService } from '../modules/notifications/notificationsService'
import { startNotifications } from '../modules/notifications/startNotifications'
import { configure } from './configuration'
import { registerLinks } from './links'
import { migrateApp } from './migrateApp'
import { moduleList, viewFinder } from './modules'
import { UnsupportedDeviceException } from './StartupFailed'
import { readSettings, settingsArrived } from './settings'

/** What one step of the start leaves for the next ones. */
export interface Startup {
  /** Shows why the app can't start, also for what fails behind the first screen. */
  fail: (error: unknown) => void
  views: Views
  links: DeepLinkReceiver
  trace: Promise<AnalyticsTrace>
}

export interface StartupStep {
  name: string
  run: (startup: Startup) => unknown
}

/** In this order, each when the one before is done. Whatever can wait runs behind the first screen. */
export const startupSteps: readonly StartupStep[] = [
  {
    name: 'services',
    async run(startup) {
      await settingsArrived()
      const settings = readSettings()
      const modules = moduleList(settings.edition)
      registerPhone(services, await findPhone())
      for (const module of modules) module.services?.(services)
      const registry = new ModelRegistry(modules.flatMap(({ models = [] }) => models))
      services.lazy(ModelRegistry, () => registry)
      configure(services, settings)
      startup.views = viewFinder(modules)
      startup.links = registerLinks(services, modules)
      const actions = modules.flatMap(({ pendingActions = [] }) => pendingActions)
      const pending = new PendingActionsService([unansweredSpending(rereadPoints), ...actions])
      services.lazy(PendingActionsService, () => pending)
    },
  },
  { name: 'migration', run: migrateApp },
  { name: 'logging', run: startLogging },
  {
    name: 'database',
    run({ fail }) {
      const onKeyLost = () => {
        services.get(AnalyticsService).logEvent('database_encryption_key_reset')
        services.get(NotificationsService).resetOnLogout()
      }
      // It opens beside the next steps: only the first screen asks for what it holds.
      openDatabase(onKeyLost).then(readHome).catch(fail)
    },
  },
  {
    name: 'navigation',
    run({ views }) {
      const navigation = new NavigationService(views, () => services.get(UserSessionService).home)
      services.lazy(NavigationService, () => navigation)
      databaseLost.subscribe(() => navigation.loadAnew())
    },
  },
  {
    name: 'measuring',
    run(startup) {
      startup.trace = startMeasuring()
    },
  },
  {
    name: 'language and device',
    async run() {
      const [formFactor] = await Promise.all([
        services.get(DeviceInfoService).formFactor(),
        services.get(LocalizationService).init(),
      ])
      if (!services.get(AppConfig).supportedFormFactors.includes(formFactor)) throw new UnsupportedDeviceException()
    },
  },
  {
    name: 'session',
    run: () =>
      Promise.all([
        services.get(AuthorizationService).restoreSession(),
        services.get(ProgramsRepository).restoreProgramCode(),
        services.get(CmsProjectsRepository).restoreProjectAlias(),
      ]),
  },
  { name: 'links', run: ({ links }) => links.start() },
  { name: 'push messages', run: startNotifications },
  {
    name: 'what the editors say',
    run() {
      watchCmsTheme()
      // Phones keep the app open for days.
      services.get(AppLifecycle).changes.subscribe((change) => change === 'resumed' && hearEditors())
      initializeFormatters()
      // What they have put in place of a built-in picture is at hand when that would show.
      services
        .get(CmsImagesService)
        .prepare()
        .catch(() => undefined)
    },
  },
  {
    name: 'first screen',
    async run({ links, trace }) {
      const users = services.get(UserSessionService)
      const pending = services.get(PendingActionsService)
      pending.start()
      // The link back from a bank's page ends what could be gone on with: that comes first.
      users.opened.subscribe(async () => {
        if (users.memberSessionActive) await pending.restore()
        await links.handlePendingDeepLink()
      })
      await users.start()
      trace.then((running) => running.stop())
    },
  },
]

const rereadPoints = () =>
  import('../modules/points/pointsRefreshService').then(
    ({ PointsRefreshService }) => services.get(PointsRefreshService).refreshAfterOperation(),
    () => undefined,
  )

function hearEditors() {
  services.get(LocalizationService).reloadTranslations()
  refreshCmsTheme()
}

/** Behind the first screen: what the next ones will want to know. */
export function prepareFurtherScreens() {
  diskFull.subscribe(() => showSnackbar(t('core.errors.database.full'), { type: 'error' }))
  hearEditors()
  const parameters = services.get(ParametersService)
  parameters
    .preloadReferenceData()
    .then(() => parameters.refreshReferenceData())
    .catch(() => undefined)
    .then(askForMemberHome)
    .then(fetchCmsAnimations)
  import('../modules/home/appUpdate').then(
    ({ AppUpdateService }) => services.get(AppUpdateService).start(),
    () => undefined,
  )
  // At the till the network is too slow to fetch it first.
  quietMoment().then(() => {
    keepPicturesAtHand()
    keepIconsAtHand()
    services.get(NavigationService).prepare(identifiers)
  })
}

function startLogging() {
  const level = import.meta.env.DEV ? 'info' : services.get(AppConfig).logLevel
  setLogLevel(level)
  addLogOutput(consoleLogOutput)
  if (level !== 'off') logPhone()
}
