import { services } from '../services'
import { LocalizationService } from '../translations/localizationService'
import { locale } from '../translations/texts'

/** Numbers and dates are written in the app's language as the member's country does. */
export const formatLocale = () => services.find(LocalizationService)?.currentAppLocale.toString() ?? locale()
