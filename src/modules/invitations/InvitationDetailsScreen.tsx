import { formatDate } from '../../core/format/dates'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { LabelRow } from '../../core/ui/lists/LabelRow'
import { SectionCard } from '../../core/ui/lists/SectionCard'
import { PageBody } from '../../core/ui/screens/PageBody'
import { RecordScreenModel } from '../../core/ui/screens/recordScreenModel'
import { FactsSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import type { Close } from '../../core/ui/screens/sheet'
import { tellSent } from './InvitationAddScreen'
import type { Invitation } from './invitation'
import { InvitationsRepository } from './invitationsRepository'

class InvitationDetailsScreenModel extends RecordScreenModel<Invitation, number> {
  readonly #close: Close<void>

  constructor({ invitationId }: { invitationId: number }, close: Close<void>) {
    super({
      type: 'Invitation',
      key: invitationId,
      watch: (id) => services.get(InvitationsRepository).watchInvitation(id),
      refresh: (id) => services.get(InvitationsRepository).refreshInvitation(id),
    })
    this.#close = close
  }

  async resend() {
    if (!(await this.act(() => services.get(InvitationsRepository).resendInvitation(this.key)))) return
    this.#close()
    tellSent(this.record?.targetEmail ?? '')
  }

  /** To the invitations, where the member can look. */
  protected override leadAway() {
    this.#close()
  }
}

function InvitationFacts({ model }: { model: InvitationDetailsScreenModel }) {
  const { friend, targetEmail, auditCD, expirationDate, statusName, canBeResent } = model.record!
  return (
    <PageBody>
      <div data-key="invitation_details_screen_details_container">
        <SectionCard>
          <LabelRow label={t('invitations.details.name')} value={friend} />
          <LabelRow label={t('invitations.details.email')} value={targetEmail} />
          <LabelRow label={t('invitations.details.sending_date')} value={auditCD && formatDate(auditCD)} />
          <LabelRow
            label={t('invitations.details.expiration_date')}
            value={expirationDate && formatDate(expirationDate)}
          />
          <LabelRow label={t('invitations.details.status')} value={statusName} />
        </SectionCard>
      </div>
      {canBeResent && (
        <SectionCard>
          <Button name="resend_button" look="text" onClick={() => model.resend()}>
            {t('invitations.details.resend')}
          </Button>
        </SectionCard>
      )}
    </PageBody>
  )
}

export const InvitationDetailsScreen = defineScreen({
  model: (args: { invitationId: number }, close: Close<void>) => new InvitationDetailsScreenModel(args, close),
  title: 'invitations.details.title',
  loading: () => <FactsSkeleton cards={[5]} />,
  body: InvitationFacts,
})
