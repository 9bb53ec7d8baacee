import { firstValueFrom } from 'rxjs'
import { expect, test } from 'vitest'
import { DatabaseService } from '../../core/database/database'
import { DatabaseUpdateDatabaseModel } from '../../core/database/freshness'
import { IndexedDatabase } from '../../core/database/indexedDatabase'
import { ModelRegistry } from '../../core/database/modelRegistry'
import { SearchHintsDatabaseModel } from '../../core/database/searchHints'
import { services } from '../../core/services'
import { SearchHintsService } from './searchHintsService'

test('each search keeps its ten newest texts, each once', async () => {
  const database = new IndexedDatabase(new ModelRegistry([SearchHintsDatabaseModel, DatabaseUpdateDatabaseModel]))
  await database.init('key', async () => 'key')
  services.lazy(DatabaseService, () => database)
  const hints = new SearchHintsService()
  const kept = async (key: string) => (await firstValueFrom(hints.watch(key))).map(({ hint }) => hint)

  for (const hint of ['Tee', 'Kaffee', ...'abcdefgh', 'Tee', 'tee']) await hints.add('CouponsSearch', hint)
  expect(await kept('CouponsSearch')).toEqual(['tee', 'Tee', ...'hgfedcba'])
  expect(await kept('GlobalSearch')).toEqual([])
  await hints.clear('GlobalSearch')
  await hints.clear('CouponsSearch')
  expect(await kept('CouponsSearch')).toEqual([])
  await database.reset()
})
