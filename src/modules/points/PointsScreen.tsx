import { useState } from 'react'
import { NoDataError } from '../../core/errors'
import { formatDate } from '../../core/format/dates'
import { formatPoints } from '../../core/format/points'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { ExpandArrow } from '../../core/ui/ExpandArrow'
import { LabelRow } from '../../core/ui/lists/LabelRow'
import { Price } from '../../core/ui/Price'
import { PageBody } from '../../core/ui/screens/PageBody'
import { FactsSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { useViewKey } from '../../core/ui/viewKey'
import type { PointsBalance, PointsExpirationForecast, VyrCustomerPointsBalanceDatabaseModel } from './balance'
import { expiringPoints, sortBalances } from './expiringPoints'
import type { PointsOperationPackage } from './operationPackage'
import styles from './PointsScreen.module.css'
import { type OperationType, pointsOperations } from './pointsOperation'
import { PointsOperationsRepository } from './pointsOperationsRepository'
import { PointsRepository } from './pointsRepository'
import { pointsOperation } from './routes'

class PointsScreenModel extends FreshScreenModel {
  balance: PointsBalance | null = null
  forecast: readonly PointsExpirationForecast[] = []
  packages: readonly PointsOperationPackage[] = []

  override load() {
    const points = services.get(PointsRepository)
    this.watch(points.watchBalance(), (balance) => {
      this.balance = balance
      this.error = balance ? null : new NoDataError('No balance', t('points.balances.empty'))
    })
    this.watchBeside(points.watchForecast(), (forecast) => {
      this.forecast = forecast
    })
    this.watchBeside(services.get(PointsOperationsRepository).watchPackages(), (packages) => {
      this.packages = packages
    })
  }

  override async refresh() {
    const points = services.get(PointsRepository)
    await Promise.all([
      points.refreshBalance(),
      points.refreshForecast(),
      services.get(PointsOperationsRepository).refreshPackages(),
    ])
  }
}

type Balance = VyrCustomerPointsBalanceDatabaseModel

function BalanceTile({ balance, forecast }: { balance: Balance; forecast: PointsScreenModel['forecast'] }) {
  const unit = t('core.formatters.points_unit')
  return (
    <li>
      <h3>{t('points.balances.balance.balance_title', { pointsType: balance.pointTypeName || unit })}</h3>
      <p className={styles.points}>
        <Price parts={[{ points: balance.points ?? 0 }]} />
      </p>
      {expiringPoints(balance, forecast).map(({ points, typeName, date }) => (
        <p key={date.getTime()}>
          {formatPoints(points, { typeName: typeName || t('points.balances.points_unit') })}{' '}
          <small>
            {t('points.balances.balance.expiring')} {formatDate(date)}
          </small>
        </p>
      ))}
    </li>
  )
}

function Balances({ balances, forecast }: { balances: readonly Balance[]; forecast: PointsScreenModel['forecast'] }) {
  const [expanded, setExpanded] = useState(false)
  const key = useViewKey('balances_list')
  return (
    <>
      {expanded && (
        <ul className={styles.balances} data-key={key}>
          {balances.map((balance) => (
            <BalanceTile key={`${balance.pointType} ${balance.mainBalance}`} balance={balance} forecast={forecast} />
          ))}
        </ul>
      )}
      <Button
        look="text"
        name="point_balances_expand_button"
        view="balances_expand_button"
        aria-expanded={expanded}
        onClick={() => setExpanded(!expanded)}
      >
        {t(expanded ? 'points.balances.see_less' : 'points.balances.see_more')}
        <ExpandArrow expanded={expanded} size={16} />
      </Button>
    </>
  )
}

function Points({ model }: { model: PointsScreenModel }) {
  const balances = sortBalances(model.balance!.pointBalances ?? [])
  const offered = (Object.keys(pointsOperations) as OperationType[]).filter((type) =>
    model.packages.some(({ operationType }) => operationType === type),
  )
  return (
    <PageBody>
      <Card className={styles.card}>
        <h2>{t('points.balances.balance.title')}</h2>
        <p>{t('points.balances.balance.message')}</p>
        <p className={styles.total}>
          <Price parts={[{ points: model.balance!.totalPointsBalance ?? 0 }]} />
        </p>
        {balances.length > 0 && <Balances balances={balances} forecast={model.forecast} />}
      </Card>
      {offered.length > 0 && (
        <Card className={styles.card}>
          <h2>{t('points.balances.operation.title')}</h2>
          <p>{t('points.balances.operation.message')}</p>
          <div className={styles.operations}>
            {offered.map((type) => {
              const { name } = pointsOperations[type]
              return (
                <LabelRow
                  key={type}
                  label={t(`points.balances.operation.${name}`)}
                  name={`point_operation_${type === 'C' ? 'charity_donation' : name}_button`}
                  view={`operation_${name}_button`}
                  onClick={() => services.get(NavigationService).pushNamed(pointsOperation, { type })}
                />
              )
            })}
          </div>
        </Card>
      )}
    </PageBody>
  )
}

export const PointsScreen = defineScreen({
  model: () => new PointsScreenModel(),
  title: 'points.balances.title',
  guest: { text: 'points.balances.guest', picture: 'points/empty_large' },
  loading: () => <FactsSkeleton cards={[2, 6]} />,
  body: Points,
})
