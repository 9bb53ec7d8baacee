import type { ComponentType } from 'react'
import { NoDataError } from '../../../core/errors'
import { services } from '../../../core/services'
import { type TextKey, t } from '../../../core/translations/texts'
import { Bone } from '../../../core/ui/Bone'
import { Button } from '../../../core/ui/Button'
import { Card } from '../../../core/ui/Card'
import { Icon } from '../../../core/ui/pictures/Icon'
import { errorText } from '../../../core/ui/screens/errorText'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { ScreenHead } from '../../../core/ui/screens/ScreenHead'
import { CardsSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { FreshScreenModel } from '../../../core/ui/screens/screenModel'
import { type HistoryItem, hasDetails, idsOf, placeTextOf, titleOf } from '../history'
import type { TransactionDetailsArguments } from '../routes'
import { transactionIcon } from '../transactionIcon'
import { TransactionsHistoryService } from '../transactionsHistoryService'
import styles from './TransactionDetails.module.css'

const history = () => services.get(TransactionsHistoryService)

class TransactionDetailsScreenModel extends FreshScreenModel {
  item: HistoryItem | null = null
  /** Why there is no more than the list knew. */
  incomplete: unknown = null
  readonly #itemId: string

  constructor({ transactionId, itemId = `${transactionId}-0` }: TransactionDetailsArguments) {
    super()
    this.#itemId = itemId
  }

  override load() {
    this.incomplete = null
    this.watch(history().watchHistoryItem(this.#itemId), (item) => {
      this.item = item
      this.error = item ? null : new NoDataError('No such transaction')
    })
    history()
      .loadDetails(this.#itemId)
      .catch((error) => {
        this.incomplete = error
        this.changed()
      })
  }

  override refresh() {
    return history().loadDetails(this.#itemId, { force: true })
  }

  override get analyticsItem() {
    const { transactionId, refuelingId } = idsOf(this.#itemId)
    if (transactionId) return { type: 'Loyalty transaction', value: String(transactionId) }
    return refuelingId ? { type: 'Refueling transaction', value: String(refuelingId) } : undefined
  }
}

/** What the brand and the platform do differently. */
interface Edition {
  title: TextKey
  keyedBar?: boolean
  /** What the entry is called. */
  nameOf?: (item: HistoryItem) => string
  /** What else there is to say of the place. */
  address?: ComponentType<{ item: HistoryItem }>
  products: ComponentType<{ item: HistoryItem }>
  /** What stands under the products. */
  general: ComponentType<{ item: HistoryItem }>
}

type HeadProps = Pick<Edition, 'address'> & { item: HistoryItem; name: string }

function TransactionHead({ item, name, address: Address }: HeadProps) {
  const { transaction } = item
  const place = placeTextOf(item)
  return (
    <ScreenHead>
      <span className={styles.sign}>
        <Icon name={transactionIcon(transaction?.type)} size={20} />
      </span>
      <div className={styles.name}>
        <h2>{name}</h2>
        {place && <p>{place}</p>}
        {Address && <Address item={item} />}
      </div>
    </ScreenHead>
  )
}

/** The list knows nothing of them. */
const ProductsToCome = ({ model }: { model: TransactionDetailsScreenModel }) => (
  <Card className={styles.toCome}>
    {model.incomplete ? (
      <>
        <p>{errorText(model.incomplete)}</p>
        <Button look="outlined" name="retry_button" onClick={() => model.reload({ quietly: true })}>
          {t('core.common.try_again')}
        </Button>
      </>
    ) : (
      <>
        <Bone height={20} width="30%" />
        <Bone height={14} />
        <Bone height={14} width="80%" />
        <Bone height={14} width="90%" />
        <Bone height={14} width="60%" />
      </>
    )}
  </Card>
)

/** One entry of the history in full. */
export const transactionDetailsScreen = ({
  title,
  keyedBar,
  nameOf = titleOf,
  address,
  products: Products,
  general: General,
}: Edition) =>
  defineScreen({
    model: (args: TransactionDetailsArguments) => new TransactionDetailsScreenModel(args),
    title,
    scrolled: ({ item }) => ({ title: nameOf(item!) }),
    kind: 'list',
    keyedBar,
    loading: () => <CardsSkeleton cards={[[[{ width: 36, height: 36 }, 2]], [1, 3], [1, 1, 1, 1, 1]]} />,
    body({ model }) {
      const item = model.item!
      const isPurchase = (item.transaction?.type ?? 'ER') === 'ER'
      return (
        <PageBody as="article" className={styles.details}>
          <TransactionHead item={item} name={nameOf(item)} address={address} />
          {hasDetails(item) ? <Products item={item} /> : isPurchase && <ProductsToCome model={model} />}
          <General item={item} />
        </PageBody>
      )
    },
  })
