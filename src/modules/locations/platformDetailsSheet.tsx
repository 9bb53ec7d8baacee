import { advertisedFirst, anyOf, equalTo } from '../../core/database/query'
import { formatDistance } from '../../core/format/distance'
import { formatDurationText } from '../../core/format/duration'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { IconButton } from '../../core/ui/IconButton'
import { Carousel } from '../../core/ui/lists/Carousel'
import { SectionHeading } from '../../core/ui/SectionHeading'
import { TagChip } from '../../core/ui/TagChip'
import { useWatched } from '../../core/ui/useWatched'
import { OfferTile } from '../offers/OfferCard'
import { OffersRepository } from '../offers/offersRepository'
import { offersList } from '../offers/routes'
import type { Location } from './location'
import type { LocationDetailsSheetModel } from './locationDetailsModel'
import { locationDetailsSheet } from './locationDetailsSheet'
import styles from './locationDetailsSheet.module.css'
import { ServiceIcons } from './ServiceIcons'

interface Props {
  model: LocationDetailsSheetModel
}

const Heart = ({ model }: Props) => (
  <IconButton
    look="soft"
    icon={model.station!.favorite ? 'core/like_on' : 'core/like_off'}
    name="like_button"
    label={t('locations.list.tab_favorite')}
    aria-pressed={!!model.station!.favorite}
    onClick={() => model.toggleFavourite()}
  />
)

const Summary = ({ model: { station, estimate } }: Props) => (
  <>
    {estimate && (
      <span>
        <b>{formatDistance(estimate.distance, estimate.byRoad ? undefined : 'straight_line')}</b>
        {estimate.duration !== null &&
          `, ${formatDurationText(estimate.duration * 1000)} (${t('core.formatters.distance.driving')})`}
      </span>
    )}
    <ServiceIcons station={station!} most={4} />
  </>
)

const Tags = ({ station: { tags } }: { station: Location }) =>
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

/** What can be had here, the advertised ones first. */
function Offers({ codes, partner }: { codes: readonly (string | null)[]; partner: string | null }) {
  const offers = useWatched(() =>
    services.get(OffersRepository).watchOffers({
      filter: anyOf('code', codes),
      sort: advertisedFirst,
      limit: 10,
    }),
  )
  if (!offers?.length) return null
  const title = t('locations.details.offers.title')
  const showAll = () =>
    services.get(NavigationService).pushNamed(offersList, { query: { filter: equalTo('partner', partner ?? '') } })
  return (
    <section className={styles.section} data-key="location_details_sheet_offers_carousel">
      <SectionHeading
        showAll={showAll}
        showAllText="locations.details.offers.see_all"
        name="offers_button"
        showAllKey="location_details_sheet_see_all_offers_button"
      >
        {title}
      </SectionHeading>
      <Carousel label={title} items={offers} id={({ code }) => code} share="half">
        {(offer) => <OfferTile offer={offer} until="locations.details.offers.use_before_date" />}
      </Carousel>
    </section>
  )
}

function More({ model: { station } }: Props) {
  const codes = station!.offers?.map(({ code }) => code) ?? []
  return (
    <>
      <Tags station={station!} />
      {codes.length > 0 && <Offers key={codes.join()} codes={codes} partner={station!.partnerCode} />}
    </>
  )
}

export const LocationDetailsSheet = locationDetailsSheet({
  words: 'locations.details',
  services: 'SERVICE',
  fuels: 'FUEL',
  action: Heart,
  summary: Summary,
  more: More,
  asksFirst: false,
  callsFirst: false,
})
