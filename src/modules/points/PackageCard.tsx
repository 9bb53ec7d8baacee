import type { ReactNode } from 'react'
import { formatNumber } from '../../core/format/numbers'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { ValueStepper } from '../../core/ui/fields/ValueStepper'
import { Price } from '../../core/ui/Price'
import { Picture } from '../../core/ui/pictures/Picture'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './PackageCard.module.css'
import { type PackageSelection, pointsOf } from './packageSelection'

interface Props {
  selection: PackageSelection
  /** Without it the card only tells what was chosen. */
  onQuantity?: (quantity: number) => void
  children?: ReactNode
}

/** A package of points, and how many of it the member takes. */
export function PackageCard({ selection, onQuantity, children }: Props) {
  const { offer, quantity } = selection
  const least = offer.minQuantity ?? 0
  return (
    <li className={styles.package} data-taken={quantity > 0} {...tapsAbout('Points package', offer.code)}>
      <header>
        <Picture name="points/pack" size={56} />
        <h3>{offer.name}</h3>
        {onQuantity && quantity > 0 && (
          <Button look="text" small name="points_operation_clear" onClick={() => onQuantity(0)}>
            {t('points.operations.clear')}
          </Button>
        )}
      </header>
      <div className={styles.quantity}>
        <div>
          <small>{t('points.operations.quantity')}</small>
          {onQuantity ? (
            <ValueStepper
              label={offer.name}
              value={quantity}
              min={0}
              max={offer.maxQuantity ?? 10_000}
              onChange={onQuantity}
              name="points_operation_value_stepper"
            />
          ) : (
            <b>{formatNumber(quantity)}</b>
          )}
        </div>
        <p>
          <small>
            <Price parts={[pointsOf({ ...selection, quantity: 1 })]} quantity={quantity || 1} />
          </small>
          <Price parts={[pointsOf(selection)]} />
        </p>
      </div>
      {quantity > 0 && quantity < least && (
        <p className={styles.hint}>{t('points.operations.min_quantity', { quantity: formatNumber(least) })}</p>
      )}
      {children}
    </li>
  )
}
