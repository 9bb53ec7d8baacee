import type { ComponentType } from 'react'
import { formatAddress } from '../../core/format/address'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Icon } from '../../core/ui/pictures/Icon'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { Bones } from '../../core/ui/screens/Skeletons'
import { defineSheet } from '../../core/ui/screens/sheet'
import { TapArea } from '../../core/ui/TapArea'
import { useViewKey } from '../../core/ui/viewKey'
import { imagePreview } from '../cms/routes'
import { LocationDetailsSkeleton } from './LocationDetailsSkeleton'
import { LocationDetailsSheetModel } from './locationDetailsModel'
import styles from './locationDetailsSheet.module.css'
import { openingHours, phoneOf, placeOf } from './stationFacts'

interface Arguments {
  locationId: number
  openExpanded?: boolean
  choose?: boolean
}

interface Props {
  model: LocationDetailsSheetModel
}

/** What tells the editions of the sheet apart. */
export interface DetailsEdition {
  words: 'ext.locations.details' | 'locations.details'
  /** How the codes of what a station offers begin. */
  services: string
  fuels: string
  /** Beside the title. */
  action?: ComponentType<Props>
  /** Under the address. */
  summary: ComponentType<Props>
  /** After the opening hours. */
  more?: ComponentType<Props>
  /** Whoever leaves the app for the way there is asked first. */
  asksFirst: boolean
  /** The call stands before the way there. */
  callsFirst: boolean
}

function Head({ model, summary: Summary }: Props & Pick<DetailsEdition, 'summary'>) {
  const { partner } = model
  const station = model.station!
  return (
    <div className={styles.head}>
      <span className={styles.logo}>
        <RemoteImage file={partner?.logoSflId ?? null} />
      </span>
      <div className={styles.words}>
        <h3>{station.name}</h3>
        {station.address && <p>{formatAddress(station.address)}</p>}
        <p className={styles.summary}>
          <Summary model={model} />
        </p>
      </div>
    </div>
  )
}

function Pictures({ model }: Props) {
  const { name, locationImageId, navigationImageId } = model.station!
  const all = [locationImageId, navigationImageId].filter((image) => image !== null)
  if (!all.length) return null
  const show = (image: string) =>
    services.get(NavigationService).pushNamed(imagePreview, { image, ...(name && { title: name }) })
  return (
    <div className={styles.pictures}>
      {all.map((image) => (
        <TapArea
          key={image}
          name="image_button"
          view="image_tap_gesture"
          aria-label={name ?? ''}
          onClick={() => show(image)}
        >
          <RemoteImage file={image} />
        </TapArea>
      ))}
    </div>
  )
}

const tick = <Icon name="core/check" />

interface OfferedProps extends Props {
  kind: string
  title: string
  view: string
}

function Offered({ model, kind, title, view }: OfferedProps) {
  const key = useViewKey(view)
  const found = model.offered(kind)
  if (!found.length) return null
  return (
    <section className={styles.section}>
      <h3>{title}</h3>
      <ul className={styles.grid} data-key={key}>
        {found.map(({ code, name, imageId }) => (
          <li key={code}>
            <RemoteImage file={imageId} placeholder={tick} />
            <span>{name}</span>
          </li>
        ))}
      </ul>
    </section>
  )
}

const Hours = ({ model, words }: Props & Pick<DetailsEdition, 'words'>) => (
  <section className={styles.section}>
    <h3>{t(`${words}.opening_hours`)}</h3>
    {model.isComplete ? (
      <ul className={styles.hours} data-key="location_details_sheet_opening_hours_list">
        {openingHours(model.station!.openingHours).map(({ days, hours, isToday, isAlways }) => (
          <li key={days} aria-current={isToday ? 'date' : undefined} className={isToday ? styles.today : undefined}>
            <span className={styles.mark}>{isToday && <Icon name="core/clock_icon" />}</span>
            <span className={styles.days}>{days}</span>
            <span className={styles.times}>
              {(hours.length ? hours : [t(`${words}.opening_hours_closed`)]).map((one) => (
                <span key={one}>{one}</span>
              ))}
              {isAlways && <span>{t(`${words}.opening_hours_always`)}</span>}
            </span>
          </li>
        ))}
      </ul>
    ) : (
      <Bones of={[4, 4]} />
    )}
  </section>
)

/** One station: where it is, what it has, when it is open, and the way there. */
export const locationDetailsSheet = ({
  words,
  action,
  summary,
  more: More,
  asksFirst,
  callsFirst,
  ...kinds
}: DetailsEdition) =>
  defineSheet<Arguments, boolean, LocationDetailsSheetModel>({
    model: (args) => new LocationDetailsSheetModel(args),
    title: () => t(`${words}.title`),
    standsLow: ({ openExpanded }) => openExpanded === false,
    retryView: 'retry_button',
    closable: true,
    action,
    loading: LocationDetailsSkeleton,
    body: ({ model }) => (
      <>
        <Head model={model} summary={summary} />
        <Pictures model={model} />
        <Offered model={model} kind={kinds.services} title={t(`${words}.services`)} view="services_grid" />
        <Offered model={model} kind={kinds.fuels} title={t(`${words}.fuel_types`)} view="fuel_types_grid" />
        <Hours model={model} words={words} />
        {More && <More model={model} />}
      </>
    ),
    panel: ({ model, args, close }) => {
      const call = phoneOf(model.station!) && (
        <Button look="outlined" icon="core/call_icon" name="call_button" onClick={() => model.call()}>
          {t(`${words}.call`)}
        </Button>
      )
      const main = args.choose ? (
        <Button name="select_button" onClick={() => close(true)}>
          {t('locations.choose.select')}
        </Button>
      ) : (
        placeOf(model.station!) && (
          <Button name="navigate_button" onClick={() => model.navigate(asksFirst)}>
            {t(`${words}.navigate`)}
          </Button>
        )
      )
      if (!call && !main) return null
      return (
        <div className={styles.actions}>
          {callsFirst && call}
          {main}
          {!callsFirst && call}
        </div>
      )
    },
  })
