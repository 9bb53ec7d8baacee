import { catchError, of } from 'rxjs'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { VyrScreenModel } from '../../core/ui/screens/screenModel'
import { defineSheet } from '../../core/ui/screens/sheet'
import { type CmsNavigationItem, CmsNavigationsRepository } from '../cms/navigations'
import { MoreMenuRow } from './moreMenu/MoreMenuRow'
import type { MoreMenuEntry } from './moreMenu/moreMenu'
import { entryKinds } from './moreMenu/moreMenuEntries'
import { moreMenuNavigationAlias } from './navigationAlias'

const always = ['contact', 'faq']
const documents = ['program-information', 'products-information']

const findItem = (items: readonly CmsNavigationItem[], kind: string): CmsNavigationItem | undefined => {
  for (const item of items) {
    const found = item.alias === kind ? item : findItem(item.children, kind)
    if (found) return found
  }
  return undefined
}

class GetHelpSheetModel extends VyrScreenModel {
  entries: readonly MoreMenuEntry[] = []

  override load() {
    const alias = moreMenuNavigationAlias()
    // Whoever needs help may have no connection.
    const navigation = alias
      ? services
          .get(CmsNavigationsRepository)
          .watchNavigation(alias)
          .pipe(catchError(() => of(null)))
      : of(null)
    this.watch(navigation, (menu) => {
      const written = documents.flatMap((kind) => {
        const item = findItem(menu?.items ?? [], kind)
        return item ? [{ kind, item }] : []
      })
      this.entries = [...always.map((kind) => ({ kind, item: null })), ...written]
    })
  }

  open({ kind, item }: MoreMenuEntry) {
    entryKinds[kind]!.open(item, (action) => this.act(action))
  }
}

/** Whom to ask, and what to read. */
export const getHelpSheet = defineSheet<void, void, GetHelpSheetModel>({
  model: () => new GetHelpSheetModel(),
  title: () => t('ext.core.maintenance.get_help'),
  closable: true,
  body: ({ model }) => (
    <>
      {model.entries.map((entry) => (
        <MoreMenuRow key={entry.kind} entry={entry} open={() => model.open(entry)} />
      ))}
    </>
  ),
})
