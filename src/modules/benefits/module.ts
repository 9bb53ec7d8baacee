import { type Module, page } from '../../core/module'
import { link } from '../../core/navigation/link'
import { BenefitPool } from './benefitPool'
import { benefitDetails, benefits } from './routes'

const screens = () => import('./screens')

export const benefitsModule: Module = {
  name: 'benefits',
  models: [BenefitPool],
  pages: [
    page(benefits, async () => (await screens()).BenefitsScreen),
    page(benefitDetails, async () => (await screens()).BenefitDetailsScreen),
  ],
  links: [link({ path: '/benefits', opens: benefits })],
}
