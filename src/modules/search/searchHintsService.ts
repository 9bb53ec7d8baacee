import { map } from 'rxjs'
import { DatabaseService } from '../../core/database/database'
import { stringHash } from '../../core/database/model'
import { SearchHintDatabaseModel, SearchHintsDatabaseModel } from '../../core/database/searchHints'
import { services } from '../../core/services'

const most = 10

/** What the member has searched for, for each search by its key. */
export class SearchHintsService {
  /** The newest first. */
  watch(searchId: string) {
    return services
      .get(DatabaseService)
      .watchById(SearchHintsDatabaseModel, stringHash(searchId))
      .pipe(map((record) => newestFirst(record?.hints ?? [])))
  }

  /** A text that is there already becomes the newest. */
  async add(searchId: string, hint: string) {
    await services.get(DatabaseService).write([SearchHintsDatabaseModel], (tx) => {
      const kept = tx.all(SearchHintsDatabaseModel).get(stringHash(searchId))?.hints ?? []
      const hints = [
        new SearchHintDatabaseModel({ hint, date: new Date() }),
        ...kept.filter((one) => one.hint !== hint),
      ]
      tx.put(SearchHintsDatabaseModel, [
        new SearchHintsDatabaseModel({ searchId, hints: newestFirst(hints).slice(0, most) }),
      ])
    })
  }

  async clear(searchId: string) {
    await services
      .get(DatabaseService)
      .write([SearchHintsDatabaseModel], (tx) => tx.remove(SearchHintsDatabaseModel, [stringHash(searchId)]))
  }
}

const newestFirst = (hints: readonly SearchHintDatabaseModel[]) =>
  hints.toSorted((a, b) => b.date.getTime() - a.date.getTime())
