import { route } from '../../core/navigation/route'

export const benefits = route('benefits')
export const benefitDetails = route<{ benefitPoolDefinitionId: number; rewardCode: string }>('benefitDetails')
