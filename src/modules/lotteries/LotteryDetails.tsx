import { formatDate } from '../../core/format/dates'
import { formatWhole } from '../../core/format/numbers'
import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { ExpandableText } from '../../core/ui/ExpandableText'
import { Icon } from '../../core/ui/pictures/Icon'
import { CollapsingHeader } from '../../core/ui/screens/CollapsingHeader'
import { isGame } from './joining'
import styles from './LotteryDetails.module.css'
import { LotteryPicture } from './LotteryPicture'
import type { Lottery } from './lottery'
import { PrizeCard } from './PrizeCard'
import { lotteryPrizes } from './routes'

interface Props {
  lottery: Lottery
  /** The member takes part, by having agreed to the terms. */
  entered?: boolean
  /** What kind of lottery it is. */
  label?: string
  /** Of the description that shows at first. */
  lines: 3 | 7
  /** Says how many points a game is about, without more than its description, and how many lots the member has. */
  points?: boolean
}

export function LotteryDetails({ lottery, entered = false, label, lines, points = false }: Props) {
  const { name, endDate, drawingDate, boughtLots, description, won, wonDate, wonPrizes, prizes } = lottery
  const isWon = won === true && !isGame(lottery)
  const isBrief = points && isGame(lottery)
  return (
    <article className={styles.details}>
      <CollapsingHeader title={name ?? ''}>
        <LotteryPicture
          file={lottery.largeImageId ?? lottery.smallImageId}
          entered={entered && t('ext.lotteries.list.entered')}
          className={styles.picture}
        />
      </CollapsingHeader>
      <Card className={styles.card}>
        {label && <small>{label}</small>}
        <h1>{name}</h1>
        {points && <Points lottery={lottery} />}
        {!isBrief && (
          <dl>
            {endDate && (
              <div>
                <dt>{t('lotteries.details.register_until')}</dt>
                <dd>{formatDate(endDate)}</dd>
              </div>
            )}
            {drawingDate && (!isWon || lottery.instantWin === false) && (
              <div>
                <dt>{t('lotteries.details.draw_date')}</dt>
                <dd>{formatDate(drawingDate)}</dd>
              </div>
            )}
          </dl>
        )}
        {(boughtLots ?? 0) > (points ? 0 : 1) && !isGame(lottery) && !(points && isWon) && (
          <p className={styles.lots}>
            {points
              ? t('lotteries.details.coupons.gained_lots') + formatWhole(boughtLots!)
              : t('lotteries.list.entries', { quantity: formatWhole(boughtLots!) })}
          </p>
        )}
        {description && (
          <ExpandableText lines={lines} html>
            {description}
          </ExpandableText>
        )}
        {isWon && wonDate && (
          <p className={styles.won}>
            <Icon name="lotteries/menu_lotteries" size={24} />
            {t('lotteries.details.won.badge_title', { date: formatDate(wonDate) })}
          </p>
        )}
      </Card>
      {isWon && wonPrizes?.length ? (
        <section>
          <h2>{t('lotteries.details.won.prizes_title')}</h2>
          {wonPrizes.map((prize, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: prizes have no id, and come as a whole
            <PrizeCard key={at} prize={prize} />
          ))}
        </section>
      ) : null}
      {!isWon && !isBrief && prizes?.length ? (
        <section>
          <h2>{t('lotteries.details.coupons.prizes_title')}</h2>
          <PrizeCard prize={prizes[0]!} />
          {prizes.length > 1 && (
            <Button
              look="outlined"
              name="prizes_button"
              onClick={() => services.get(NavigationService).pushNamed(lotteryPrizes, { code: lottery.code })}
            >
              {t('lotteries.details.coupons.all_prizes_button')}
            </Button>
          )}
        </section>
      ) : null}
    </article>
  )
}

function Points({ lottery }: { lottery: Lottery }) {
  const points = isGame(lottery) && lottery.pointsPaymentLottery ? lottery.prizes?.[0]?.quantity : null
  return points ? (
    <p className={styles.price}>
      {formatWhole(points)}
      {t('lotteries.details.gamification.points')}
    </p>
  ) : null
}
