import type { Observable } from 'rxjs'
import { filter, firstValueFrom, takeUntil } from 'rxjs'
import { LauncherService } from '../../core/device/launcher'
import { LinkSource } from '../../core/device/links'
import { AppException, ToldException } from '../../core/errors'
import type { ParameterName } from '../../core/reference/parameters'
import { ParametersService } from '../../core/reference/parametersService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'

export interface SocialProvider {
  /** The back ends' letter for its accounts. */
  channel: 'A' | 'F'
  name: 'google' | 'facebook'
  loginPage: ParameterName
}

/** In the order in which they are offered. The programme has no log-in with Apple, whatever its settings say. */
export const socialProviders: readonly SocialProvider[] = [
  { channel: 'A', name: 'google', loginPage: 'FEDERATED_LOGIN_GOOGLE_URL' },
  { channel: 'F', name: 'facebook', loginPage: 'FEDERATED_LOGIN_FACEBOOK_URL' },
]

/** The account lacks something that the programme needs, such as a name. */
export class MissingCustomerDataException extends AppException {}

/** The provider's own words for what went wrong, or ours. */
export class SocialSignInException extends ToldException {}

const pageAt = (address: unknown) => (typeof address === 'string' && URL.canParse(address) ? new URL(address) : null)
const loginPageOf = async ({ loginPage }: SocialProvider) =>
  pageAt(await services.get(ParametersService).get(loginPage))

/** Those with a login page. It takes its time with poor reception: the other ways in don't wait for it. */
export async function availableProviders() {
  const known = ({ loginPage }: SocialProvider) =>
    services
      .get(ParametersService)
      .known(loginPage)
      .catch(() => null)
  const pages = await Promise.all(socialProviders.map(known))
  return socialProviders.filter((_, at) => pageAt(pages[at]))
}

/**
 * Shows the provider's login page, and waits until it sends the member back. Answers what it gives along, or
 * nothing once `end` stops the waiting: nobody tells the app when the member just leaves the page.
 */
export async function signInAt(provider: SocialProvider, end: Observable<unknown>): Promise<URLSearchParams | null> {
  const page = await loginPageOf(provider)
  const back = page?.searchParams.get('redirect_uri')
  if (!page || !back || !URL.canParse(back)) return null
  // Ties the answer to this very sign-in: nobody can send the member into another's account. One that stands in the
  // address already is known to all.
  const state = crypto.randomUUID()
  page.searchParams.set('state', state)

  const returned = firstValueFrom(
    services.get(LinkSource).links.pipe(
      filter((link) => isAnswer(link, new URL(back), state)),
      takeUntil(end),
    ),
    { defaultValue: null },
  )
  const launcher = services.get(LauncherService)
  // Such as by a browser that lets the app open no window.
  if (!(await launcher.launchUrl(page, { tryDeepLinkFirst: false, privateMode: true })))
    throw new SocialSignInException(t('ext.authorization.errors.social.generic'))
  const link = await returned
  if (!link) return null
  await launcher.closeInAppBrowser()
  return new URL(link).searchParams
}

const isAnswer = (link: string, back: URL, state: string) => {
  if (!URL.canParse(link)) return false
  const { protocol, host, pathname, searchParams } = new URL(link)
  return (
    protocol === back.protocol &&
    host === back.host &&
    pathname === back.pathname &&
    searchParams.get('state') === state
  )
}

const told = new Set([
  'server_error',
  'unauthorized_client',
  'temporarily_unavailable',
  'invalid_scope',
  'unsupported_response_type',
])

/** The code for the log-in; null when the member gave up at the partner's. */
export function codeOf(answer: URLSearchParams) {
  const code = answer.get('code')
  if (code) return code
  const error = answer.get('error')
  if (!error || error === 'access_denied') return null
  const description = answer.get('error_description')
  if (error === 'invalid_request' && description?.startsWith('attributes required: ['))
    throw new MissingCustomerDataException(description)
  throw new SocialSignInException(
    told.has(error) ? (description ?? error) : t('ext.authorization.errors.social.generic'),
  )
}
