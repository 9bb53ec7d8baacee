import { t } from '../../core/translations/texts'
import type { Lottery } from './lottery'

/** The lotteries' codes tell how often they are held. */
export const lotteryTypeLabel = ({ code }: Pick<Lottery, 'code'>) =>
  t(code.includes('_M_') ? 'ext.lotteries.type.monthly' : 'ext.lotteries.type.quarterly')

/** What a card calls it. */
export const lotteryLabel = (lottery: Pick<Lottery, 'code' | 'consentBased'>) =>
  lottery.consentBased ? lotteryTypeLabel(lottery) : t('lotteries.list.label')
