import { type ChangeEvent, useContext, useEffect, useRef, useState } from 'react'
import { LauncherService } from '../device/launcher'
import { AppLifecycle } from '../device/lifecycle'
import { showErrorDialog } from '../dialogs/dialogs'
import { NavigationService } from '../navigation/navigationService'
import { services } from '../services'
import { t } from '../translations/texts'
import { Button } from '../ui/Button'
import { codeEntry } from '../ui/pickers/sheets'
import { Picture } from '../ui/pictures/Picture'
import { errorText } from '../ui/screens/errorText'
import { OnTop } from '../ui/screens/phoneHooks'
import { StateView } from '../ui/screens/StateView'
import { TapArea } from '../ui/TapArea'
import { useViewKey } from '../ui/viewKey'
import styles from './BarcodeScannerView.module.css'
import { barcodeReader } from './barcodeReader'
import { type Scan, VyrBarcodeScannerController } from './scannerController'
import { CameraPermissionDeniedException } from './scannerErrors'

interface Props extends Scan {
  view?: string
  settingsView?: string
}

/** Scans from the camera while nothing covers it, or from a picture; a code that won't be read can be typed. `types` must stay the same array. */
export function BarcodeScannerView({ types, take, view = 'scanner_widget', settingsView }: Props) {
  const video = useRef<HTMLVideoElement>(null)
  const latest = useRef(take)
  latest.current = take
  const onTop = useContext(OnTop)
  const [running, setRunning] = useState(false)
  const [error, setError] = useState<unknown>(null)

  useEffect(() => {
    if (!onTop || error || !video.current) return
    const scanner = new VyrBarcodeScannerController(video.current, { types, take: (texts) => latest.current(texts) })
    const start = () => scanner.start().then(() => setRunning(true), setError)
    start()
    const left = services.find(AppLifecycle)?.changes.subscribe((change) => {
      if (change === 'resumed') start()
      else scanner.stop()
    })
    return () => {
      left?.unsubscribe()
      scanner.stop()
      setRunning(false)
    }
  }, [types, onTop, error])

  const readPicture = async ({ target }: ChangeEvent<HTMLInputElement>) => {
    const [file] = target.files ?? []
    target.value = ''
    if (!file) return
    try {
      const readBarcodes = await barcodeReader()
      const texts = await readBarcodes(file, types).catch(() => [])
      if (texts.length) await take(texts)
      else showErrorDialog(t('locations.scanner.invalid_code'))
    } catch (error) {
      showErrorDialog(error)
    }
  }
  const type = async () => {
    const code = await services.get(NavigationService).showSheet(codeEntry)
    if (code) await take([code])
  }
  const otherWays = (
    <div className={styles.otherWays} data-foot>
      <label>
        {t('customer.avatar.gallery')}
        <input type="file" accept="image/*" onChange={readPicture} />
      </label>
      <TapArea name="enter_code_button" onClick={type}>
        {t('core.common.enter_code')}
      </TapArea>
    </div>
  )

  const [key, errorKey] = [useViewKey(view), useViewKey('error_widget')]
  const loadingKey = useViewKey(!running && 'loading_widget')
  if (error)
    return (
      <StateView data-key={errorKey} picture="core/error_large" message={errorText(error)}>
        <Button name="retry_button" data-foot onClick={() => setError(null)}>
          {t('core.common.try_again')}
        </Button>
        {error instanceof CameraPermissionDeniedException && (
          <Button
            name="camera_settings_button"
            view={settingsView}
            look="outlined"
            onClick={() => services.get(LauncherService).openAppSettings()}
          >
            {t('core.errors.scanner.settings')}
          </Button>
        )}
        {otherWays}
      </StateView>
    )
  return (
    <div className={styles.scanner} data-key={key} aria-busy={!running}>
      <video ref={video} muted playsInline />
      <div className={styles.frame} data-key={loadingKey}>
        <Picture name="core/scanner_overlay" eager />
      </div>
      {otherWays}
    </div>
  )
}
