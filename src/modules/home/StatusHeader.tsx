import { type ReactNode, useEffect, useRef, useState } from 'react'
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
import { Icon } from '../../core/ui/pictures/Icon'
import { MemoryImage } from '../../core/ui/pictures/MemoryImage'
import { Picture } from '../../core/ui/pictures/Picture'
import { TapArea } from '../../core/ui/TapArea'
import { useFresh } from '../../core/ui/useWatched'
import { benefits } from '../benefits/routes'
import { CustomerService } from '../customer/customerService'
import { customerProfile } from '../customer/routes'
import { TierColorStrip, TierNameLabel } from '../customer/tiers/TierNameLabel'
import { PointsRepository } from '../points/pointsRepository'
import { points } from '../points/routes'
import { globalSearch } from './routes'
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
      <div className={`${styles.header} ${styles[place]}`} data-key={key}>
        <div className={styles.card}>
          <Bone height={104} />
        </div>
      </div>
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
    <>
      {picture}
      <p>
        <b>{name}</b>
        <span>
          <strong>{amount}</strong> {t(`customer.${place}.points_unit`)}
        </span>
      </p>
      <SearchButton />
    </>
  )
  return (
    <Collapsing compact={compact} className={styles[place]!} data-key={key}>
      <div className={styles.card}>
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
          <TapArea name="customer_benefits_button" className={styles.benefits} onClick={open(benefits)}>
            {t('customer.more.see_benefits')}
            <Icon name="core/button_arrow_small" size={16} />
          </TapArea>
        </div>
      </div>
      <div className={styles.strip}>
        <TierColorStrip tier={tier} />
      </div>
    </Collapsing>
  )
}

interface CollapsingProps {
  /** What stays at the top. */
  compact: ReactNode
  className: string
  'data-key': string
  children: ReactNode
}

function Collapsing({ compact, className, children, ...rest }: CollapsingProps) {
  const [isGone, setGone] = useState(false)
  const bar = useRef<HTMLDivElement>(null)
  const whole = useRef<HTMLElement>(null)
  useEffect(() => {
    // Of a page that isn't shown it has no height.
    const observer = new IntersectionObserver(
      ([entry]) => setGone(!entry!.isIntersecting && entry!.boundingClientRect.height > 0),
      { rootMargin: `-${bar.current!.clientHeight}px 0px 0px` },
    )
    observer.observe(whole.current!)
    return () => observer.disconnect()
  }, [])
  return (
    <>
      <div className={styles.stays}>
        <div ref={bar} className={styles.bar} inert={!isGone}>
          {compact}
        </div>
      </div>
      <header ref={whole} className={`${styles.header} ${className}`} {...rest}>
        {children}
      </header>
    </>
  )
}
