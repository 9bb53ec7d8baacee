import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { NavigationService } from '../../../core/navigation/navigationService'
import { services } from '../../../core/services'
import { t } from '../../../core/translations/texts'
import { FilterButton } from '../../../core/ui/filters/FilterButton'
import { IconButton } from '../../../core/ui/IconButton'
import { ItemList } from '../../../core/ui/lists/ItemList'
import { SearchButton } from '../../../core/ui/lists/SearchButton'
import { Icon } from '../../../core/ui/pictures/Icon'
import { errorText } from '../../../core/ui/screens/errorText'
import { StateView } from '../../../core/ui/screens/StateView'
import { defineScreen } from '../../../core/ui/screens/screen'
import { showSnackbar } from '../../../core/ui/screens/snackbar'
import { tapsAbout } from '../../../core/ui/screens/tapsAbout'
import { Tabs } from '../../../core/ui/Tabs'
import { TapArea } from '../../../core/ui/TapArea'
import { ViewKey } from '../../../core/ui/viewKey'
import { whenNear } from '../../../core/ui/whenNear'
import { extLocationsMapLegend, locationsFilter } from '../../locations/routes'
import { StationCard, showStation } from '../../locations/StationCard'
import { StationMapView } from '../../locations/StationMapView'
import styles from './ExtStationFinderScreen.module.css'
import { ExtStationFinderScreenModel, type InlineFilterChip } from './extStationFinderModel'

interface Props {
  model: ExtStationFinderScreenModel
}

const header = 'main_menu_locations_header'

const FinderActions = ({ model }: Props) => (
  <ViewKey value={header}>
    {model.filter && (
      <FilterButton filter={model.filter} apply={(chosen) => model.narrow(chosen)} page={locationsFilter} />
    )}
    <SearchButton source={model.search} />
  </ViewKey>
)

const FinderTabs = ({ model }: Props) => (
  <ViewKey value={header}>
    <Tabs
      label={t('ext.locations.list.title')}
      tabs={(model.hasMap ? (['map', 'list'] as const) : (['list'] as const)).map((name) => ({
        name,
        id: `locations_${name}_tab_item`,
        view: `${name}_tab`,
        text: t(`ext.locations.list.tab_${name}`),
      }))}
      chosen={model.tab}
      choose={(name) => model.choose(name as 'map' | 'list')}
    />
  </ViewKey>
)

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
    {...tapsAbout('LocationInlineFilter', chip.code)}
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
  <div className={styles.map} hidden={model.tab !== 'map'}>
    <StationMapView
      camera={model.camera!}
      pins={model.pins}
      position={model.position}
      moved={(...view) => model.look(...view)}
      tapped={(id) => showStation(id, false)}
      failed={() => model.loseMap()}
    />
    <div className={styles.over}>
      <LegendButton />
      {model.chips.map((chip) => (
        <Chip key={chip.code} model={model} chip={chip} />
      ))}
      <Warning model={model} />
    </div>
    <div className={styles.here}>
      <IconButton
        look="floating"
        icon={model.position ? 'core/my_location_enabled_icon' : 'core/my_location_disabled_icon'}
        name="my_location_button"
        label={t('ext.locations.home.find_station_near_me')}
        onClick={() => model.showPosition()}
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

function Nothing({ model: { found } }: Props) {
  const { failure, isTooLarge } = found ?? {}
  if (failure) return <StateView data-key={`${header}_error`} picture="core/error_large" message={errorText(failure)} />
  return (
    <StateView
      data-key="station_finder_screen_empty_widget"
      picture="locations/empty_large"
      title={t('ext.locations.list.empty.title')}
      message={t(isTooLarge ? 'ext.locations.map.radiusTooLarge' : 'ext.locations.list.empty.message')}
    />
  )
}

const FinderList = ({ model }: Props) => (
  <div className={styles.list}>
    {!model.hasMap && <p className={styles.missing}>{t('ext.locations.map.missing')}</p>}
    {model.list.length ? (
      <ItemList
        items={model.list.slice(0, model.shownCount)}
        id={({ station }) => station.locationId}
        gap={12}
        rowHeight={115}
        label={t('ext.locations.list.title')}
      >
        {(nearby) => <StationCard {...nearby} />}
      </ItemList>
    ) : (
      <Nothing model={model} />
    )}
    {model.shownCount < model.list.length && <End key={model.shownCount} model={model} />}
  </div>
)

export const ExtStationFinderScreen = defineScreen({
  model: (args: { initialTab: 0 | 1 } | void) => new ExtStationFinderScreenModel(args ?? {}),
  public: true,
  title: 'ext.locations.list.title',
  titleAtOnce: true,
  bar: 'start',
  actions: FinderActions,
  top: FinderTabs,
  body: ({ model }) => (
    <>
      {model.hasMap && <FinderMap model={model} />}
      {model.tab === 'list' && <FinderList model={model} />}
    </>
  ),
})
