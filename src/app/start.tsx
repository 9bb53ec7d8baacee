import { createRoot } from 'react-dom/client'
import { AnalyticsService, type AnalyticsTrace } from '../core/analytics'
import { AppConfig } from '../core/configuration'
import { ModelRegistry } from '../core/database/modelRegistry'
import { openDatabase } from '../core/database/openDatabase'
import { consoleLogOutput } from '../core/device/consoleLogOutput'
import { DeviceInfoService } from '../core/device/deviceInfo'
import { findPhone } from '../core/device/findPhone'
import { addLogOutput, setLogLevel } from '../core/device/logger'
import { logPhone } from '../core/device/logPhone'
import { registerPhone } from '../core/device/register'
import { CmsImagesService } from '../core/files/stores'
import { NavigationService } from '../core/navigation/navigationService'
import { initializeFormatters } from '../core/reference/initializeFormatters'
import { services } from '../core/services'
import { LocalizationService } from '../core/translations/localizationService'
import { fetchCmsAnimations } from '../core/ui/cmsAnimation'
import { watchCmsTheme } from '../core/ui/cmsTheme'
import { restAfterTap } from '../core/ui/restAfterTap'
import { followTextSize } from '../core/ui/textSize'
import { FirebaseService } from '../modules/analytics/firebaseService'
import { reportScreenViews } from '../modules/analytics/screenViews'
import { AuthorizationService } from '../modules/authorization/authorizationService'
import { UserSessionService } from '../modules/authorization/userSessionService'
import { walkthrough } from '../modules/cms/routes'
import { mainMenu } from '../modules/home/routes'
import { configure } from './configuration'
import { registerLinks } from './links'
import { moduleList, viewFinder } from './modules'
import { RootView } from './RootView'
import { StartupFailed, UnsupportedDeviceException } from './StartupFailed'
import { readSettings } from './settings'

/** Registers everything, takes up what the last run has left, and shows the first screen. */
export async function start(container: HTMLElement) {
  restAfterTap(document)
  followTextSize(document)
  const root = createRoot(container)
  let startup: Promise<AnalyticsTrace> | undefined
  const fail = (error: unknown) => {
    console.error(error)
    startup?.then((trace) => trace.stop(error))
    root.render(<StartupFailed error={error} />)
  }
  try {
    const settings = readSettings()
    const modules = moduleList(settings.edition)
    registerPhone(services, await findPhone())
    for (const module of modules) module.services?.(services)
    const registry = new ModelRegistry(modules.flatMap(({ models = [] }) => models))
    services.lazy(ModelRegistry, () => registry)
    configure(services, settings)
    const views = viewFinder(modules)
    const users = new UserSessionService({ member: mainMenu, guest: mainMenu, entrance: walkthrough })
    services.lazy(UserSessionService, () => users)
    const navigation = new NavigationService(views, () => users.home)
    services.lazy(NavigationService, () => navigation)
    const links = registerLinks(services, modules)
    startLogging()
    reportScreenViews(navigation, services.get(FirebaseService))
    startup = services.get(AnalyticsService).createTrace('app_startup')

    // What the editors have put in place of a built-in picture is at hand when that would show.
    services
      .get(CmsImagesService)
      .prepare()
      .catch(() => undefined)
    const localization = services.get(LocalizationService)
    const [formFactor] = await Promise.all([services.get(DeviceInfoService).formFactor(), localization.init()])
    if (!services.get(AppConfig).supportedFormFactors.includes(formFactor)) throw new UnsupportedDeviceException()

    // Most starts are a member's: his first screen is on its way while the session is read.
    views.screen(mainMenu).catch(() => undefined)
    await services.get(AuthorizationService).restoreSession()
    openDatabase().catch(fail)
    links.start()
    localization.reloadTranslations()
    watchCmsTheme()
    initializeFormatters()
    users.opened.subscribe(() => links.handlePendingDeepLink())
    await users.start()
    root.render(<RootView navigation={navigation} />)
    startup.then((trace) => trace.stop())
    fetchCmsAnimations()
  } catch (error) {
    fail(error)
  }
}

function startLogging() {
  const level = import.meta.env.DEV ? 'info' : services.get(AppConfig).logLevel
  setLogLevel(level)
  addLogOutput(consoleLogOutput)
  if (level !== 'off') logPhone().catch(() => undefined)
}
