import { of } from 'rxjs'
import { t } from '../../core/translations/texts'
import { ColumnList } from '../../core/ui/lists/ColumnList'
import type { SearchSource } from '../../core/ui/lists/searchSource'
import { defineSearchScreen } from './defineSearchScreen'

/** Searches one of the app's lists. */
export const SearchScreen = defineSearchScreen(({ source }: { source: SearchSource }) => ({
  key: source.key,
  title: t(source.title),
  words: 'core.search',
  emptyKey: 'empty_results',
  kinds: () => of([source]),
  tags: source.tags ?? (() => of([])),
  things: ({ card, id }, items) => (
    <ColumnList items={items} id={id} gap={12} rowHeight={120}>
      {card}
    </ColumnList>
  ),
}))
