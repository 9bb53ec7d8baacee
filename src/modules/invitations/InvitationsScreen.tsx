import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { ItemList } from '../../core/ui/lists/ItemList'
import { PageBody } from '../../core/ui/screens/PageBody'
import { ListSkeleton } from '../../core/ui/screens/Skeletons'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import styles from './InvitationsScreen.module.css'
import type { Invitation } from './invitation'
import { InvitationsRepository } from './invitationsRepository'
import { invitationAdd, invitationDetails } from './routes'

class InvitationsListScreenModel extends FreshScreenModel {
  invitations: readonly Invitation[] = []

  override load() {
    this.watch(services.get(InvitationsRepository).watchInvitations(), (invitations) => {
      this.invitations = invitations
    })
  }

  override refresh() {
    return services.get(InvitationsRepository).refreshInvitations()
  }
}

const invite = () => services.get(NavigationService).pushNamed(invitationAdd)

const InvitationRow = ({ invitation }: { invitation: Invitation }) => (
  <Card
    className={styles.row}
    name="invitations_item_tap"
    {...tapsAbout('Invitation', invitation.invitationId)}
    onClick={() =>
      services.get(NavigationService).pushNamed(invitationDetails, { invitationId: invitation.invitationId })
    }
  >
    <span className={styles.friend}>
      <span>{invitation.friend}</span>
      <span className={styles.email}>{invitation.targetEmail}</span>
    </span>
    <span className={styles.status}>{invitation.statusName}</span>
  </Card>
)

const Invitations = ({ model: { invitations } }: { model: InvitationsListScreenModel }) =>
  invitations.length ? (
    <PageBody>
      <ItemList items={invitations} id={({ invitationId }) => invitationId} gap={12} rowHeight={76}>
        {(invitation) => <InvitationRow invitation={invitation} />}
      </ItemList>
    </PageBody>
  ) : (
    <StateView
      data-key="invitations_screen_empty_widget"
      picture="invitations/empty_large"
      message={t('invitations.list.empty')}
    >
      <Button name="add_invitation_button" data-key="invitations_screen_empty_add_button" onClick={invite}>
        {t('invitations.list.add')}
      </Button>
    </StateView>
  )

export const InvitationsScreen = defineScreen({
  model: () => new InvitationsListScreenModel(),
  title: 'invitations.list.title',
  guest: { text: 'invitations.list.guest', picture: 'invitations/empty_large' },
  actions: ({ model: { busy, error, invitations } }) =>
    !busy &&
    !error &&
    invitations.length > 0 && (
      <Button look="text" small name="add_invitation_button" data-key="invitations_screen_add_button" onClick={invite}>
        {t('core.common.add')}
      </Button>
    ),
  loading: () => <ListSkeleton rows={4} picture={false} />,
  body: Invitations,
})
