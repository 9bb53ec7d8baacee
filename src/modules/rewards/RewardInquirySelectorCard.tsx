import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { ChooseCard } from '../../core/ui/ChooseCard'
import type { Field } from '../../core/ui/fields/field'
import { useField } from '../../core/ui/fields/useField'
import { RewardInquiryCard } from './RewardInquiryCard'
import type { InquiryPlace, RewardInquiryOption } from './rewardInquiry'
import { extRewardInquiryChoose } from './routes'

interface Props extends InquiryPlace {
  field: Field<RewardInquiryOption | null>
}

/** What the member wants to have for his points while he pays. */
export function RewardInquirySelectorCard({ field, ...place }: Props) {
  useField(field)
  const option = field.value
  const choose = async () => {
    const chosen = await services
      .get(NavigationService)
      .showSheet(extRewardInquiryChoose, { ...place, chosenCode: option?.code })
    if (chosen !== undefined) field.value = chosen
  }
  return (
    <ChooseCard
      title={t('ext.rewards.inquiry.picker.title')}
      addLabel={t('ext.rewards.inquiry.picker.add')}
      choose={choose}
      changeText="ext.rewards.inquiry.picker.change"
      name="reward_inquiry_picker"
    >
      {option && <RewardInquiryCard option={option} />}
    </ChooseCard>
  )
}
