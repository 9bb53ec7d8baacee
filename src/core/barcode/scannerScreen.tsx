import type { ParameterName } from '../reference/parameters'
import { ParametersService } from '../reference/parametersService'
import { services } from '../services'
import type { TextKey } from '../translations/texts'
import { defineScreen } from '../ui/screens/screen'
import { VyrScreenModel } from '../ui/screens/screenModel'
import type { Close } from '../ui/screens/sheet'
import { BarcodeScannerView } from './BarcodeScannerView'
import type { Scan } from './scannerController'

type Types = Scan['types']

interface Scanner<R> {
  title: TextKey
  /** Ends the key of the camera's view. */
  view?: string
  /** The same for the button that leads to the phone's settings. */
  settingsView?: string
  /** The setting that names the kinds of codes it reads. */
  types: Extract<ParameterName, `${string}_BARCODE_SCANNER_TYPES`> | Types
  /** What the screen answers for the codes in view; undefined: scanning goes on. A failure is shown first. */
  find: (texts: readonly string[]) => R | undefined | Promise<R | undefined>
}

class ScannerScreenModel<R> extends VyrScreenModel {
  types: Types = []
  readonly #scanner: Scanner<R>
  readonly #close: Close<R>

  constructor(scanner: Scanner<R>, close: Close<R>) {
    super()
    this.#scanner = scanner
    this.#close = close
  }

  override async load() {
    const { types } = this.#scanner
    this.types = typeof types === 'string' ? await services.get(ParametersService).get(types) : types
  }

  async take(texts: readonly string[]) {
    let found: R | undefined
    await this.act(async () => {
      found = await this.#scanner.find(texts)
    })
    if (found === undefined) return false
    this.#close(found)
    return true
  }
}

/** A screen that scans a code for whoever opened it, and answers what was found. */
export const scannerScreen = <R,>(scanner: Scanner<R>) =>
  defineScreen({
    model: (_: void, close: Close<R>) => new ScannerScreenModel(scanner, close),
    title: scanner.title,
    public: true,
    // What it reads is known at once, or nearly.
    loading: () => null,
    body: ({ model }) => (
      <BarcodeScannerView
        types={model.types}
        take={(texts) => model.take(texts)}
        view={scanner.view}
        settingsView={scanner.settingsView}
      />
    ),
  })
