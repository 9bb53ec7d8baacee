import { t } from '../../../core/translations/texts'
import { Button } from '../../../core/ui/Button'
import { Card } from '../../../core/ui/Card'
import { ExpandableText } from '../../../core/ui/ExpandableText'
import { Picture } from '../../../core/ui/pictures/Picture'
import { CollapsingHeader } from '../../../core/ui/screens/CollapsingHeader'
import { defineScreen } from '../../../core/ui/screens/screen'
import { ViewKey } from '../../../core/ui/viewKey'
import { JoinButton } from '../../lotteries/JoinButton'
import { LotteryDetails } from '../../lotteries/LotteryDetails'
import { lotteryTypeLabel } from '../../lotteries/lotteryTypeLabel'
import styles from './ExtLotteryDetailsScreen.module.css'
import { ExtLotteryDetailsModel } from './extLotteryDetailsModel'

const Terms = ({ model }: { model: ExtLotteryDetailsModel }) => (
  <article>
    <ViewKey value="lottery_consent_gate">
      <CollapsingHeader title="">
        <Picture name="ext/lottery_tc_placeholder" />
      </CollapsingHeader>
    </ViewKey>
    <Card className={styles.terms}>
      <ExpandableText lines={7} html>
        {model.terms}
      </ExpandableText>
    </Card>
  </article>
)

const Details = ({ model }: { model: ExtLotteryDetailsModel }) =>
  model.lottery ? (
    <LotteryDetails
      lottery={model.lottery}
      entered={model.entered && model.lottery.consentBased}
      label={lotteryTypeLabel(model.lottery)}
      lines={7}
    />
  ) : (
    <Terms model={model} />
  )

const Panel = ({ model }: { model: ExtLotteryDetailsModel }) => (
  <>
    {model.justAgreed ? (
      <Button look="done" icon="ext/check_small" name="lottery_consent_accept_button">
        {t('ext.lotteries.details.consent.accepted')}
      </Button>
    ) : (
      !model.lottery && (
        <Button name="lottery_consent_accept_button" busy={model.actionInProgress} onClick={() => model.agree()}>
          {t('ext.lotteries.details.consent.accept_button')}
        </Button>
      )
    )}
    <JoinButton model={model} />
  </>
)

export const ExtLotteryDetailsScreen = defineScreen({
  model: (args: { code: string }) => new ExtLotteryDetailsModel(args),
  title: 'lotteries.list.title',
  public: true,
  kind: 'detail',
  body: Details,
  panel: Panel,
})
