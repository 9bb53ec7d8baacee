import { useEffect, useState } from 'react'
import { Subject } from 'rxjs'
import { showErrorDialog } from '../../core/dialogs/dialogs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { LabelRow } from '../../core/ui/lists/LabelRow'
import { SectionCard } from '../../core/ui/lists/SectionCard'
import { Picture } from '../../core/ui/pictures/Picture'
import type { Act } from '../../core/ui/screens/screenModel'
import { availableProviders, codeOf, type SocialProvider, signInAt } from '../authorization/socialSignIn'
import type { Customer } from './customer'
import { CustomerService } from './customerService'

/** The accounts at partners that open this one too, or could. */
export function SocialAccounts({ customer, act }: { customer: Pick<Customer, 'socialsConnected'>; act: Act }) {
  const [providers, setProviders] = useState<readonly SocialProvider[]>([])
  /** Another sign-in begins, or the rows have gone: nobody waits for the last one any more. */
  const [end] = useState(() => new Subject<void>())
  useEffect(() => {
    availableProviders().then(setProviders, () => undefined)
    return () => end.next()
  }, [end])

  const connect = async (provider: SocialProvider) => {
    end.next()
    const answer = await signInAt(provider, end).catch(showErrorDialog)
    if (!answer) return
    await act(async () => {
      const code = codeOf(answer)
      if (code !== null) await services.get(CustomerService).connectSocial(provider.channel, code)
    })
  }
  const disconnect = ({ channel }: SocialProvider) => act(() => services.get(CustomerService).disconnectSocial(channel))

  const rows = providers.map((provider) => {
    const connected = !!customer.socialsConnected?.includes(provider.channel)
    return (
      <LabelRow
        key={provider.channel}
        icon={<Picture name={`${provider.name}/sign_in_icon`} size={24} />}
        label={t(`${provider.name}.name`)}
        value={t(connected ? 'customer.profile.socials.disconnect' : 'customer.profile.socials.connect')}
        alert={connected}
        name={`${provider.name}social_${connected ? 'disconnect' : 'connect'}_button`}
        onClick={() => (connected ? disconnect(provider) : connect(provider))}
      />
    )
  })
  return rows.length ? <SectionCard title={t('customer.profile.socials.title')}>{rows}</SectionCard> : null
}
