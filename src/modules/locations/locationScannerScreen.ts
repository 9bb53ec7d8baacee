import { scannerScreen } from '../../core/barcode/scannerScreen'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { showSnackbar } from '../../core/ui/screens/snackbar'
import { LocationsRepository } from './locationsRepository'

/** The station's code, in a link such as "https://…/pay?param=4711,3" with the pump behind it, or typed by hand. */
export function stationCode(text: string) {
  if (/^\d+$/.test(text.trim())) return text.trim()
  const parts = URL.canParse(text) ? new URL(text).searchParams.get('param')?.split(',') : undefined
  return parts && parts.length <= 2 ? parts[0]!.replace(/\D/g, '') : undefined
}

interface Edition {
  title: TextKey
  invalid: TextKey
  view: string
  settingsView?: string
}

/** Reads the code at a station's pump; answers the station. */
export const locationScannerScreen = ({ invalid, ...scanner }: Edition) =>
  scannerScreen({
    ...scanner,
    types: ['qr'],
    find: async (texts) => {
      const code = texts.map(stationCode).find((one) => one !== undefined)
      if (code === undefined) return undefined
      const station = code ? await services.get(LocationsRepository).findStation(code) : null
      if (!station) showSnackbar(t(invalid), { delay: 200 })
      return station ?? undefined
    },
  })
