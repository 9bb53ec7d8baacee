import type { ReactNode } from 'react'
import { logger } from '../../core/device/logger'
import { services } from '../../core/services'
import { type TextKey, t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Field } from '../../core/ui/fields/field'
import { SwitchRow } from '../../core/ui/fields/SwitchRow'
import { Logo } from '../../core/ui/pictures/Logo'
import { Picture } from '../../core/ui/pictures/Picture'
import { defineScreen } from '../../core/ui/screens/screen'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import { AppTrackingService, type TrackingConsents } from './appTrackingService'
import styles from './trackingScreen.module.css'

const log = logger('TrackingScreenModel')

interface Switch {
  name: string
  allows: readonly (keyof TrackingConsents)[]
  label: (field: Field<boolean>) => ReactNode
}

interface Edition {
  title: TextKey
  switches: readonly Switch[]
  save: { name: string; label: TextKey }
}

class TrackingScreenModel extends VyrScreenModel {
  readonly switches: readonly (Switch & { field: Field<boolean> })[]
  readonly #close: Close<boolean>

  constructor({ switches }: Edition, close: Close<boolean>) {
    super()
    this.switches = switches.map((one) => ({ ...one, field: new Field(false) }))
    this.#close = close
  }

  async save() {
    const isAllowed = (what: keyof TrackingConsents) =>
      this.switches.some(({ allows, field }) => field.value && allows.includes(what))
    await this.act(() =>
      services
        .get(AppTrackingService)
        .updateTracking({ analytics: isAllowed('analytics'), crashes: isAllowed('crashes') })
        // The answer counts for this run, and the way into the app is free.
        .catch((error) => log.severe('The answer is not stored', error)),
    )
    this.#close(true)
  }
}

/** The first question of all: whether the app may measure how it is used. */
export const trackingScreen = (edition: Edition) =>
  defineScreen({
    model: (_: void, close: Close<boolean>) => new TrackingScreenModel(edition, close),
    title: edition.title,
    public: true,
    kind: 'detail',
    body: ({ model }) => (
      <div className={styles.page}>
        <Logo />
        <Picture name="core/tracking_large" size={246} className={styles.picture} />
        <h1>{t(edition.title)}</h1>
        <div className={styles.choices}>
          {model.switches.map(({ name, label, field }) => (
            <SwitchRow key={name} name={name} align="start" field={field}>
              {label(field)}
            </SwitchRow>
          ))}
        </div>
      </div>
    ),
    panel: ({ model }) => (
      <Button name={edition.save.name} onClick={() => model.save()}>
        {t(edition.save.label)}
      </Button>
    ),
  })
