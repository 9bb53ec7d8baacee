import { formatDate } from '../../core/format/dates'
import { t } from '../../core/translations/texts'
import { Animation } from '../../core/ui/pictures/Animation'
import { Picture } from '../../core/ui/pictures/Picture'
import { RemoteImage } from '../../core/ui/pictures/RemoteImage'
import { Bones } from '../../core/ui/screens/Skeletons'
import { defineSheet } from '../../core/ui/screens/sheet'
import { LotteryModel } from './lotteryModel'
import { Outcome } from './Outcome'
import styles from './Outcome.module.css'
import type { LotteryRegistrationResult } from './registrationResult'
import { wonMessage } from './wonMessage'

/** Drawn later. */
export const lotteryRegisterJoinedSheet = defineSheet({
  feedback: 'success',
  model: (args: { code: string }) => new LotteryModel(args),
  loading: () => <Bones of={[{ height: 96 }, 4]} />,
  body: ({ model, args, close }) => (
    <Outcome
      code={args.code}
      picture={<Animation name="core/success_small" />}
      pictureKey="success_animation"
      title={t('lotteries.join.joined.title')}
      message={t('lotteries.join.joined.message', {
        lottery: model.lottery?.name ?? '',
        date: model.lottery?.drawingDate ? formatDate(model.lottery.drawingDate) : '',
      })}
      action={t('lotteries.join.joined.close')}
      close={close}
    />
  ),
})

export const lotteryRegisterWonSheet = defineSheet<{ code: string; result: LotteryRegistrationResult }>({
  feedback: 'success',
  body: ({ args: { code, result }, close }) => (
    <Outcome
      code={code}
      picture={
        result.wonPrize?.imageId ? (
          <RemoteImage file={result.wonPrize.imageId} className={styles.prize} />
        ) : (
          <Picture name="core/success_small" />
        )
      }
      pictureKey="prize_image"
      title={t('lotteries.join.won.title')}
      message={wonMessage(result.wonPrize)}
      action={t('lotteries.join.won.close')}
      close={close}
    />
  ),
})

export const lotteryRegisterLostSheet = defineSheet<{ code: string }>({
  body: ({ args: { code }, close }) => (
    <Outcome
      code={code}
      picture={<Animation name="core/error_small" />}
      pictureKey="lost_animation"
      title={t('lotteries.join.lose.title')}
      message={t('lotteries.join.lose.message')}
      action={t('lotteries.join.lose.close')}
      close={close}
    />
  ),
})
