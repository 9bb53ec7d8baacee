import { date, list, local, text } from './fields'
import { defineModel } from './model'

export class SearchHintDatabaseModel extends defineModel('SearchHintDatabaseModel', () => ({
  hint: local(text()),
  date: local(date({ now: true })),
})) {}

/** What the member has searched for: one record for each place where one can search. */
export class SearchHintsDatabaseModel extends defineModel(
  'SearchHintsDatabaseModel',
  () => ({ searchId: local(text()), hints: local(list(SearchHintDatabaseModel)) }),
  { id: 'searchId', boundTo: 'member' },
) {}
