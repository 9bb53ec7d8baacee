import { list, long, text } from '../src/core/database/fields'
import { DatabaseUpdateDatabaseModel } from '../src/core/database/freshness'
import { IndexedDatabase } from '../src/core/database/indexedDatabase'
import { defineModel } from '../src/core/database/model'
import { ModelRegistry } from '../src/core/database/modelRegistry'

class Note extends defineModel('Note', () => ({ id: long(), version: long(), lines: list(text()) }), {
  id: 'id',
  boundTo: 'member',
}) {}
class Total extends defineModel('Total', () => ({ notes: long(), version: long() }), { id: 0, boundTo: 'member' }) {}

const database = new IndexedDatabase(new ModelRegistry([Note, Total, DatabaseUpdateDatabaseModel]))
const opened = database.init('a key of the keychain')
const line = 'Punkte sammeln an jeder Säule'

/** What the last run has left: each of its transactions wrote all notes, and how many there are, in one version. */
async function left() {
  await opened
  const notes = await database.getByQuery(Note)
  const total = await database.getById(Total, 0)
  return { versions: [...new Set(notes.map(({ version }) => version))], notes: notes.length, total }
}

/** Until the browser is killed. */
async function saveForever() {
  for (let version = ((await left()).total?.version ?? 0) + 1; ; version++) {
    const count = 500 + (version % 7) * 100
    const notes = Array.from({ length: count }, (_, id) => new Note({ id, version, lines: Array(40).fill(line) }))
    await database.write([Note, Total], (tx) => {
      tx.merge(Note, notes)
      tx.put(Total, [new Total({ notes: count, version })])
    })
    Object.assign(globalThis, { saved: version })
  }
}

async function save(notes: number) {
  await opened
  await database.write([Note], (tx) =>
    tx.put(
      Note,
      Array.from({ length: notes }, (_, id) => new Note({ id, version: 1, lines: Array(40).fill(line) })),
    ),
  )
}

Object.assign(globalThis, { left, saveForever, save })
