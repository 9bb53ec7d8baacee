import type { ReactNode } from 'react'
import { isRefusal } from '../../../core/errors'
import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import type { BasketScreenModel } from './basketScreenModel'
import { OrderTotals } from './OrderTotals'

interface Props {
  model: BasketScreenModel
  of: 'basket' | 'basket_summary'
  /** The button that leads on. */
  children: ReactNode
}

/** What the basket costs, and the next step; or why it can't be ordered so, and a new try where that may help. */
export function BasketPanel({ model, of, children }: Props) {
  const { lines, totals, isPricing, refusal } = model
  if (!lines.length) return null
  return (
    <>
      <OrderTotals of={of} totals={totals} busy={isPricing} refusal={refusal} />
      {refusal === null
        ? children
        : !isRefusal(refusal) && (
            <Button name="retry_button" onClick={() => model.retry()}>
              {t('core.common.try_again')}
            </Button>
          )}
    </>
  )
}
