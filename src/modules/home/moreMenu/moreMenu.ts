import type { TextKey } from '../../../core/translations/texts'
import { type CmsNavigationDatabaseModel, type CmsNavigationItem, inOrder } from '../../cms/navigations'
import { entryKinds } from './moreMenuEntries'

export interface MoreMenuEntry {
  kind: string
  item: CmsNavigationItem | null
  /** In place of that of its kind. */
  label?: TextKey
}

export interface MoreMenuGroup {
  /** Under it the app remembers whether the group is open. */
  code: string
  name: string | null
  /** In place of a name: the app's own. */
  label?: TextKey
  /** As the editors want it, while the member hasn't decided. */
  expanded: boolean
  entries: readonly MoreMenuEntry[]
}

const group = (
  code: 'account' | 'community' | 'help' | 'settings',
  ...kinds: readonly (string | MoreMenuEntry)[]
): MoreMenuGroup => ({
  code,
  name: null,
  label: `ext.core.more_menu.${code}`,
  expanded: true,
  entries: kinds.map((kind) => (typeof kind === 'string' ? { kind, item: null } : kind)),
})

/** Where the editors have none. */
const standard = [
  group('account', 'profile', 'transactions', 'refueling', 'messages'),
  group('community', { kind: 'refer_friend', item: null, label: 'invitations.more_menu.refer_friend' }, 'surveys'),
  group('help', 'about', 'faq', 'contact'),
  group('settings', 'settings'),
]

type Items = readonly CmsNavigationItem[]

/** The editors' menu for whoever uses the app; each kind of entry once, and nothing that this app doesn't know. */
export function moreMenuGroups(
  navigation: Pick<CmsNavigationDatabaseModel, 'items'> | null,
  hasCard: boolean,
  isMember: boolean,
): readonly MoreMenuGroup[] {
  if (!navigation?.items?.length) return standard
  const placed = new Set<string>()
  const entriesOf = (items: Items) =>
    inOrder(items).flatMap((item): MoreMenuEntry[] => {
      const kind = item.alias ?? ''
      const known = Object.hasOwn(entryKinds, kind) && entryKinds[kind]
      if (!known || placed.has(kind) || known.for === (isMember ? 'guest' : 'member')) return []
      if (known.card && !hasCard) return []
      placed.add(kind)
      return [{ kind, item }]
    })

  const groups: MoreMenuGroup[] = []
  let loose: MoreMenuEntry[] = []
  const closeLoose = () => {
    if (loose.length) groups.push({ code: 'other', name: null, expanded: true, entries: loose })
    loose = []
  }
  for (const item of inOrder(navigation.items)) {
    if (!item.children.length) {
      loose.push(...entriesOf([item]))
      continue
    }
    closeLoose()
    const entries = entriesOf(item.children)
    const expanded = item.property('expanded') !== 'false'
    if (entries.length) groups.push({ code: item.alias ?? 'group', name: item.name, expanded, entries })
  }
  closeLoose()
  return groups
}
