import { type Module, page, sheetPage } from '../../core/module'
import { registrationOptions } from '../../core/navigation/guestSheets'
import { type LinkParts, link } from '../../core/navigation/link'
import { registrationInit, registrationSteps } from './routes'

const given = ({ query }: LinkParts) => ({
  promoterIdentifierNo: query.get('promoterIdentifierNo') ?? undefined,
  promotionCode: query.get('promotionCode') ?? undefined,
  invitationToken: query.get('invitationToken') ?? undefined,
})

export const registrationModule: Module = {
  name: 'registration',
  pages: [
    page(registrationInit, async () => (await import('./platformInitScreen')).RegistrationInitScreen),
    page(registrationSteps, async () => (await import('./RegistrationStepsScreen')).RegistrationStepsScreen),
  ],
  sheets: [
    sheetPage(registrationOptions, async () => (await import('./RegistrationOptionsSheet')).RegistrationOptionsSheet),
  ],
  links: [
    link({ path: '/enrollment', opens: registrationOptions, for: 'guest', args: given }),
    link({
      path: '/enrollment/quick',
      opens: registrationInit,
      for: 'guest',
      args: (parts) => ({ quick: true, ...given(parts) }),
    }),
    link({
      path: '/enrollment/full',
      opens: registrationInit,
      for: 'guest',
      args: (parts) => ({ quick: false, ...given(parts) }),
    }),
  ],
}
