import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { FilterButton } from '../../core/ui/filters/FilterButton'
import { IconButton } from '../../core/ui/IconButton'
import { ItemList } from '../../core/ui/lists/ItemList'
import { SearchButton } from '../../core/ui/lists/SearchButton'
import { Icon } from '../../core/ui/pictures/Icon'
import { GuestView } from '../../core/ui/screens/GuestView'
import { LoadFailed } from '../../core/ui/screens/LoadFailed'
import { PageBody } from '../../core/ui/screens/PageBody'
import { ListSkeleton } from '../../core/ui/screens/Skeletons'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import type { Close } from '../../core/ui/screens/sheet'
import { showSnackbar } from '../../core/ui/screens/snackbar'
import { messagesAbout, tapsAbout } from '../../core/ui/screens/tapsAbout'
import { Tabs } from '../../core/ui/Tabs'
import { TapArea } from '../../core/ui/TapArea'
import { useViewKey, ViewKey } from '../../core/ui/viewKey'
import { whenNear } from '../../core/ui/whenNear'
import { extLocationsMapLegend, locationsFilter } from './routes'
import { StationCard } from './StationCard'
import { StationMapView } from './StationMapView'
import type { InlineFilterChip, StationMapEdition, StationMapScreenModel } from './stationMapModel'
import styles from './stationMapScreen.module.css'

interface Props {
  model: StationMapScreenModel
}

const FinderActions = ({ model }: Props) => {
  const search = <SearchButton source={model.search} />
  const searchesFirst = model.edition.words !== 'ext.locations.list'
  return (
    <ViewKey value={model.edition.view.header}>
      {searchesFirst && search}
      {model.filter && (
        <FilterButton filter={model.filter} apply={(chosen) => model.narrow(chosen)} page={locationsFilter} />
      )}
      {!searchesFirst && search}
    </ViewKey>
  )
}

const FinderTabs = ({ model }: Props) => {
  const { words, tabs, view } = model.edition
  return (
    <ViewKey value={view.header}>
      <Tabs
        label={t(`${words}.title`)}
        tabs={tabs
          .filter((name) => model.hasMap || name !== 'map')
          .map((name) => ({
            name,
            id: name === 'favorite' ? 'favorite_locations_tab_item' : `locations_${name}_tab_item`,
            view: `${name}_tab`,
            text: name === 'favorite' ? t('locations.list.tab_favorite') : t(`${words}.tab_${name}`),
          }))}
        chosen={model.tab}
        choose={(name) => model.choose(name)}
      />
    </ViewKey>
  )
}

function LegendButton() {
  const [open, setOpen] = useState(false)
  const show = async () => {
    setOpen(true)
    await services.get(NavigationService).showSheet(extLocationsMapLegend)
    setOpen(false)
  }
  return (
    <IconButton
      look="floating"
      icon={open ? 'ext/location_legend_icon_selected' : 'ext/location_legend_icon'}
      name="locations_map_legend_button"
      label={t('ext.locations.map.legend.title')}
      onClick={show}
    />
  )
}

const Chip = ({ model, chip }: Props & { chip: InlineFilterChip }) => (
  <TapArea
    name="locations_inline_filter_item_tap"
    data-key="main_menu_locations_inline_filter_item_tap_gesture"
    aria-pressed={chip.selected}
    className={styles.chip}
    onClick={() => model.toggle(chip)}
    {...tapsAbout(model.edition.chips.itemType, chip.code)}
  >
    {chip.selected && <Icon name="core/check" size={16} />}
    {chip.name}
  </TapArea>
)

/** Why the map doesn't show all that there is. */
function Warning({ model }: Props) {
  const { isTooLarge, isTruncated } = model.found ?? {}
  if (!isTooLarge && !isTruncated) return null
  const message = t(`ext.locations.map.${isTooLarge ? 'radiusTooLarge' : 'resultsTruncated'}`)
  return (
    <IconButton
      look="floating"
      className={styles.warning}
      icon="core/warning"
      name={isTooLarge ? 'locations_map_radius_warning' : 'locations_map_truncated_warning'}
      label={message}
      onClick={() => showSnackbar(message, { title: t('ext.locations.map.legend.title') })}
    />
  )
}

const FinderMap = ({ model }: Props) => (
  <div className={styles.map} data-key={useViewKey('map_widget')} hidden={model.tab !== 'map'}>
    <StationMapView
      camera={model.camera!}
      pins={model.pins}
      position={model.position}
      moved={(...view) => model.look(...view)}
      tapped={(id) => model.tapPin(id)}
      failed={() => model.loseMap()}
    />
    <div className={styles.over}>
      {model.edition.words === 'ext.locations.list' && <LegendButton />}
      {model.chips.map((chip) => (
        <Chip key={chip.code} model={model} chip={chip} />
      ))}
      <Warning model={model} />
    </div>
    <div className={styles.here} {...messagesAbout('Google Maps')}>
      <IconButton
        look="floating"
        icon={model.isLocatable ? 'core/my_location_enabled_icon' : 'core/my_location_disabled_icon'}
        name="my_location_button"
        label={t('ext.locations.home.find_station_near_me')}
        onClick={() => model.showPosition().catch(showErrorDialog)}
      />
    </div>
  </div>
)

/** More rows come when the last one does. */
function End({ model }: Props) {
  const end = useRef<HTMLDivElement>(null)
  const more = useEffectEvent(() => model.showMore())
  useEffect(() => whenNear(end.current!, more), [])
  return <div ref={end} className={styles.end} />
}

function Nothing({ model }: Props) {
  const { found, edition, tab } = model
  const { words, view } = edition
  const { failure, isTooLarge } = found ?? {}
  if (failure) return <LoadFailed model={{ error: failure, reload: () => model.retry() }} of={{ key: view.page }} />
  const looks = {
    picture: 'locations/empty_large',
    'data-key': `${view.page}_${tab === 'favorite' ? 'favorites_' : ''}empty_widget`,
  } as const
  if (isTooLarge) return <StateView {...looks} message={t('ext.locations.map.radiusTooLarge')} />
  return words === 'ext.locations.list' ? (
    <StateView {...looks} title={t('ext.locations.list.empty.title')} message={t('ext.locations.list.empty.message')} />
  ) : (
    <StateView {...looks} message={t(`${words}.empty`)} />
  )
}

function FinderList({ model }: Props) {
  const { words, row, view } = model.edition
  const isFavourites = model.tab === 'favorite'
  if (isFavourites && !model.hasFavourites)
    return (
      <GuestView
        data-key={`${view.page}_guest_widget`}
        picture="locations/empty_large"
        text={words === 'locations.choose' ? 'locations.choose.guest.favorite' : 'locations.list.guest.favorite'}
      />
    )
  if (model.isSearching) return <ListSkeleton />
  const all = isFavourites ? model.favourites : model.list
  return (
    <PageBody className={styles.list}>
      {!model.hasMap && <p className={styles.missing}>{t('ext.locations.map.missing')}</p>}
      {all.length ? (
        <ItemList
          items={all.slice(0, model.shownCount)}
          id={({ station }) => station.locationId}
          gap={12}
          rowHeight={115}
          label={t(`${words}.title`)}
          view={isFavourites ? 'favorites_list' : 'locations_list'}
        >
          {(nearby) => <StationCard {...nearby} row={row} open={() => model.open(nearby.station.locationId, true)} />}
        </ItemList>
      ) : (
        <Nothing model={model} />
      )}
      {model.shownCount < all.length && <End key={model.shownCount} model={model} />}
    </PageBody>
  )
}

/** Stations on a map and in a list, for whoever looks for one or has to choose one. */
export const stationMapScreen = <A, R = void>(
  words: StationMapEdition['words'],
  model: (args: A, close: Close<R>) => StationMapScreenModel,
) =>
  defineScreen<StationMapScreenModel, A, R>({
    model,
    public: true,
    title: `${words}.title`,
    titleAtOnce: true,
    bar: 'start',
    actions: FinderActions,
    top: FinderTabs,
    body: ({ model }) => (
      <ViewKey value={model.edition.view.page}>
        {model.hasMap && model.wasOnMap && <FinderMap model={model} />}
        {model.tab !== 'map' && <FinderList model={model} />}
      </ViewKey>
    ),
  })
