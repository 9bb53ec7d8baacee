import { type Module, page } from '../../core/module'
import { link } from '../../core/navigation/link'
import { BenefitPool } from './benefitPool'
import { BenefitsRepository } from './benefitsRepository'
import { benefitDetails, benefits } from './routes'

const screens = () => import('./screens')

export const benefitsModule: Module = {
  name: 'benefits',
  services: (services) => services.lazy(BenefitsRepository, () => new BenefitsRepository()),
  models: [BenefitPool],
  pages: [
    page(benefits, async () => (await screens()).BenefitsScreen),
    page(benefitDetails, async () => (await screens()).BenefitDetailsScreen),
  ],
  links: [link({ path: '/benefits', opens: benefits })],
}
