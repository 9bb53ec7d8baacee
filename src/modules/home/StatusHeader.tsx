import { combineLatest } from 'rxjs'
import { formatFullName } from '../../core/format/address'
import { formatPointsNumber } from '../../core/format/points'
import { NavigationService } from '../../core/navigation/navigationService'
import type { Route } from '../../core/navigation/route'
import { services } from '../../core/services'
import { sideValue } from '../../core/sideValue'
import { t } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { IconButton } from '../../core/ui/IconButton'
import { MemoryImage } from '../../core/ui/pictures/MemoryImage'
import { Picture } from '../../core/ui/pictures/Picture'
import { TapArea } from '../../core/ui/TapArea'
import { useFresh } from '../../core/ui/useWatched'
import { CustomerService } from '../customer/customerService'
import { customerProfile } from '../customer/routes'
import { TierColorStrip, TierNameLabel } from '../customer/tiers/TierNameLabel'
import { PointsRepository } from '../points/pointsRepository'
import { points } from '../points/routes'
import { globalSearch } from '../search/routes'
import { BenefitsLink } from './BenefitsLink'
import { MenuHeader } from './MenuHeader'
import styles from './StatusHeader.module.css'

const customers = () => services.get(CustomerService)

const watchStatus = () =>
  combineLatest({
    customer: sideValue(customers().watchCustomer(), null),
    avatar: sideValue(customers().watchAvatar(), null),
    tiers: sideValue(customers().watchTier(), null),
    balance: sideValue(services.get(PointsRepository).watchBalance(), undefined),
  })

/** Never fails: what can't be had stays as it is. */
export const refreshStatus = () =>
  Promise.allSettled([
    customers().refreshCustomer(),
    customers().refreshAvatar(),
    customers().refreshTier(),
    services.get(PointsRepository).refreshBalance(),
  ])

const open = (page: Route<void>) => () => services.get(NavigationService).pushNamed(page)

const SearchButton = () => (
  <IconButton
    icon="core/search_icon"
    name="search_button"
    label={t('core.common.search')}
    onClick={open(globalSearch)}
  />
)

/** Who the member is and where he stands. It scrolls away up to his name and his points. */
export function StatusHeader({ place }: { place: 'home' | 'more' }) {
  const status = useFresh(watchStatus)
  const key = place === 'home' ? 'home_screen_customer_widget' : 'more_menu_screen_customer_widget'
  if (!status)
    return (
      <MenuHeader key="loading" place={place} data-key={key}>
        <Bone height={104} />
      </MenuHeader>
    )
  const { customer, avatar, tiers, balance } = status
  const name = customer ? formatFullName(customer) : ''
  const tier = tiers?.current ?? null
  const next = tiers?.next ?? null
  const picture = (
    <span className={styles.avatar}>
      <MemoryImage base64={avatar?.avatar ?? null} placeholder={<Picture name="customer/avatar" />} />
    </span>
  )
  const amount = balance === undefined ? '-' : formatPointsNumber(balance?.totalPointsBalance)
  const compact = (
    <div className={styles.compact}>
      {picture}
      <p>
        <b>{name}</b>
        <span>
          <strong>{amount}</strong> {t(`customer.${place}.points_unit`)}
        </span>
      </p>
      <SearchButton />
    </div>
  )
  return (
    <MenuHeader
      place={place}
      compact={compact}
      edge={
        <div className={styles.strip}>
          <TierColorStrip tier={tier} />
        </div>
      }
      data-key={key}
    >
      <div className={styles.row}>
        <TapArea name="customer_profile_button" className={styles.who} onClick={open(customerProfile)}>
          {picture}
          <span>
            <b>{name}</b>
            <TierNameLabel tier={tier} />
            {tier && <small>{t(`customer.${place}.status`)}</small>}
          </span>
        </TapArea>
        <div className={styles.side}>
          <SearchButton />
          <TapArea name="points_balances_button" className={styles.points} onClick={open(points)}>
            <strong>{amount}</strong>
            <small>{t(`customer.${place}.points_unit`)}</small>
          </TapArea>
        </div>
      </div>
      <div className={styles.next}>
        {next && (
          <p>
            {t(`customer.${place}.next_status`)} <TierNameLabel tier={next} />
          </p>
        )}
        <BenefitsLink>{t('customer.more.see_benefits')}</BenefitsLink>
      </div>
    </MenuHeader>
  )
}
