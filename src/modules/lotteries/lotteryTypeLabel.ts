import { t } from '../../core/translations/texts'
import type { Lottery } from './lottery'

/** The lotteries' codes tell how often they are held. */
export const lotteryTypeLabel = ({ code }: Pick<Lottery, 'code'>) =>
  t(code.includes('_M_') ? 'ext.lotteries.type.monthly' : 'ext.lotteries.type.quarterly')
