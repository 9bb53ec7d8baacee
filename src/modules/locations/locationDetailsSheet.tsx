import { formatAddress } from '../../core/format/address'
import { formatRoundedDistance } from '../../core/format/distance'
import { formatDurationText } from '../../core/format/duration'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { IconButton } from '../../core/ui/IconButton'
import { Icon } from '../../core/ui/pictures/Icon'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { Bones } from '../../core/ui/screens/Skeletons'
import { defineSheet } from '../../core/ui/screens/sheet'
import { TagChip } from '../../core/ui/TagChip'
import { TapArea } from '../../core/ui/TapArea'
import { useViewKey } from '../../core/ui/viewKey'
import { imagePreview } from '../cms/routes'
import { LocationDetailsSkeleton } from './LocationDetailsSkeleton'
import type { LocationTag } from './location'
import { LocationDetailsSheetModel, type TravelEstimate } from './locationDetailsModel'
import styles from './locationDetailsSheet.module.css'
import { isOpen, openingHours, phoneOf, placeOf } from './stationFacts'

interface Arguments {
  locationId: number
  openExpanded?: boolean
  choose?: boolean
}

/** What tells the editions of the sheet apart. */
export interface DetailsEdition {
  words: 'ext.locations.details' | 'locations.details'
  /** How the codes of what a station offers begin. */
  services: string
  fuels: string
}

const Estimate = ({ distance, duration }: TravelEstimate) => (
  <span>
    <b>{formatRoundedDistance(distance)}</b>
    {duration !== null && ` (${formatDurationText(duration * 1000)})`}
  </span>
)

function Head({ model }: { model: LocationDetailsSheetModel }) {
  const { partner, estimate } = model
  const station = model.station!
  return (
    <div className={styles.head}>
      <span className={styles.logo}>
        <RemoteImage file={partner?.logoSflId ?? null} />
      </span>
      <div className={styles.words}>
        <h3>{station.name}</h3>
        {station.address && <p>{formatAddress(station.address)}</p>}
        <p className={styles.estimate}>
          {!isOpen(station) && <strong>{t('ext.locations.details.closed')}</strong>}
          {estimate && <Estimate {...estimate} />}
        </p>
      </div>
    </div>
  )
}

function Pictures({ model }: { model: LocationDetailsSheetModel }) {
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

interface OfferedProps {
  model: LocationDetailsSheetModel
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

const Hours = ({ model, words }: { model: LocationDetailsSheetModel; words: DetailsEdition['words'] }) => (
  <section className={styles.section}>
    <h3>{t(`${words}.opening_hours`)}</h3>
    {model.isComplete ? (
      <ul className={styles.hours} data-key="location_details_sheet_opening_hours_list">
        {openingHours(model.station!.openingHours).map(({ days, hours, isToday }) => (
          <li key={days} aria-current={isToday ? 'date' : undefined} className={isToday ? styles.today : undefined}>
            <span className={styles.mark}>{isToday && <Icon name="core/clock_icon" />}</span>
            <span className={styles.days}>{days}</span>
            <span className={styles.times}>
              {(hours.length ? hours : [t(`${words}.opening_hours_closed`)]).map((one) => (
                <span key={one}>{one}</span>
              ))}
            </span>
          </li>
        ))}
      </ul>
    ) : (
      <Bones of={[4, 4]} />
    )}
  </section>
)

const Tags = ({ tags }: { tags: readonly LocationTag[] | null }) =>
  !!tags?.length && (
    <section className={styles.section}>
      <h3>{t('locations.details.tags.title')}</h3>
      <p className={styles.tags} data-key="location_details_sheet_tags_container">
        {tags.map(({ code }) => (
          <TagChip key={code}>{code}</TagChip>
        ))}
      </p>
    </section>
  )

const Heart = ({ model }: { model: LocationDetailsSheetModel }) => (
  <IconButton
    look="soft"
    icon={model.station!.favorite ? 'core/like_on' : 'core/like_off'}
    name="like_button"
    label={t('locations.list.tab_favorite')}
    aria-pressed={!!model.station!.favorite}
    onClick={() => model.toggleFavourite()}
  />
)

/** One station: where it is, what it has, when it is open, and the way there. */
export const locationDetailsSheet = ({ words, ...kinds }: DetailsEdition) =>
  defineSheet<Arguments, boolean, LocationDetailsSheetModel>({
    model: (args) => new LocationDetailsSheetModel(args),
    title: () => t(`${words}.title`),
    closable: true,
    ...(words === 'locations.details' && { action: Heart }),
    loading: LocationDetailsSkeleton,
    body: ({ model }) => (
      <>
        <Head model={model} />
        <Pictures model={model} />
        <Offered model={model} kind={kinds.services} title={t(`${words}.services`)} view="services_grid" />
        <Offered model={model} kind={kinds.fuels} title={t(`${words}.fuel_types`)} view="fuel_types_grid" />
        <Hours model={model} words={words} />
        {words === 'locations.details' && <Tags tags={model.station!.tags} />}
      </>
    ),
    panel: ({ model, args, close }) => (
      <div className={styles.actions}>
        {phoneOf(model.station!) && (
          <Button look="outlined" icon="core/call_icon" name="call_button" onClick={() => model.call()}>
            {t(`${words}.call`)}
          </Button>
        )}
        {args.choose ? (
          <Button name="select_button" onClick={() => close(true)}>
            {t('locations.choose.select')}
          </Button>
        ) : (
          placeOf(model.station!) && (
            <Button name="navigate_button" onClick={() => model.navigate(words === 'ext.locations.details')}>
              {t(`${words}.navigate`)}
            </Button>
          )
        )}
      </div>
    ),
  })
