import { firstValueFrom, toArray } from 'rxjs'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { clearing } from '../database/database'
import { addLogOutput, setLogLevel } from '../device/logger'
import { KeychainService } from '../device/storage'
import { BadResponseException, NoConnectionException } from '../errors'
import { ApiClient, type Call } from '../network/apiClient'
import { services } from '../services'
import { CachedFileStore } from './cachedFileStore'
import { registerFiles } from './registerFiles'

const answers: Record<string, { text: string; age?: string; wait?: Promise<unknown> } | Error> = {}
const asked: string[] = []
services.lazy<unknown>(ApiClient, () => ({
  async fetchFile({ path }: Call) {
    asked.push(path)
    const answer = answers[path]!
    if (answer instanceof Error) throw answer
    await answer.wait
    return { file: new Blob([answer.text]), headers: new Headers(answer.age ? { 'cache-control': answer.age } : {}) }
  },
}))

/** A new one is the app after a restart. */
const start = (more = {}) =>
  new CachedFileStore({
    ...more,
    folder: 'test',
    log: 'Test',
    most: 2,
    limits: { maxBytes: 100 },
    call: (path) => ({ client: 'cms', path }),
  })
async function look(store: CachedFileStore, key: string) {
  const files = await firstValueFrom(store.watch(key).pipe(toArray()))
  return Promise.all(files.map((file) => file.text()))
}
const after = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000)

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  asked.length = 0
})
afterEach(async () => {
  vi.useRealTimers()
  await start().removeAll()
})

test('a changed file shows at the next look, and without a network the last one does, after a restart too', async () => {
  const store = start()
  answers.a = { text: 'old', age: 'no-cache' }
  expect(await look(store, 'a')).toEqual(['old'])
  answers.a = { text: 'new', age: 'no-cache' }
  expect(await look(store, 'a')).toEqual(['old', 'new'])
  expect(await look(store, 'a')).toEqual(['new'])
  answers.a = new NoConnectionException('')
  await expect.poll(() => look(start(), 'a')).toEqual(['new'])
})

test.each([
  ['private, max-age=60', 59, 1],
  ['private, max-age=60', 61, 2],
  [undefined, 6 * 24 * 3600, 1],
  [undefined, 8 * 24 * 3600, 2],
  // The phone's clock was ahead.
  [undefined, -3600, 2],
])('with "%s" a file that is %i seconds old has been fetched %i times', async (age, seconds, times) => {
  answers.b = { text: 'b', age }
  const store = start()
  await look(store, 'b')
  after(seconds)
  await look(store, 'b')
  expect(asked).toHaveLength(times)
})

test('only the newest files stay, and none for longer than 90 days', async () => {
  const store = start()
  for (const key of ['c', 'd', 'e']) {
    answers[key] = { text: key }
    await look(store, key)
    await expect.poll(async () => !!(await (await caches.open('test')).match(`/${key}`))).toBe(true)
  }
  const later = start()
  await later.prepare()
  expect(['c', 'd', 'e'].map((key) => !!later.ready(key))).toEqual([false, true, true])
  after(91 * 24 * 3600)
  answers.e = new NoConnectionException('')
  await expect(look(start(), 'e')).rejects.toThrow(NoConnectionException)
})

test('what is still being read when all goes, such as at a log-out, goes too', async () => {
  answers.h = { text: 'h' }
  await look(start(), 'h')
  await expect.poll(async () => !!(await (await caches.open('test')).match('/h'))).toBe(true)
  const store = start()
  const reading = store.stored('h')
  await store.removeAll()
  await reading
  expect(store.ready('h')).toBeUndefined()
})

test('what the editors took back is gone here too, and nobody asks for it at each look', async () => {
  const store = start()
  answers.f = { text: 'f', age: 'no-cache' }
  await look(store, 'f')
  answers.f = new BadResponseException('', { details: { status: 404 } })
  const result = () => look(store, 'f').catch((error) => error)
  // The first look still shows it, and asks behind.
  await expect.poll(result).toBeInstanceOf(BadResponseException)
  await expect(result()).resolves.toBeInstanceOf(BadResponseException)
  expect(asked).toHaveLength(2)
})

test('what is still to come, such as a receipt, is there as soon as the back end has it', async () => {
  const store = start({ mayCome: true })
  answers.receipt = new BadResponseException('', { details: { status: 404 } })
  await expect(look(store, 'receipt')).rejects.toBe(answers.receipt)
  answers.receipt = { text: 'thanks' }
  expect(await look(store, 'receipt')).toEqual(['thanks'])
})

test('where the editors have put nothing in place of a built-in file, the next starts of the day don’t ask either', async () => {
  answers.g = new BadResponseException('', { details: { status: 404 } })
  const lookForReplacement = () => firstValueFrom(start().watchReplacement('g')).then((file) => file.text())
  await expect(lookForReplacement()).rejects.toThrow()
  after(20 * 3600)
  await expect(lookForReplacement()).rejects.toThrow()
  expect(asked).toHaveLength(1)
  answers.g = { text: 'g' }
  after(5 * 3600)
  expect(await lookForReplacement()).toBe('g')
})

class Letters extends CachedFileStore {
  constructor() {
    super({
      folder: 'letters',
      sealed: true,
      log: 'Letters',
      limits: { maxBytes: 100 },
      call: (path) => ({ client: 'cms', path }),
    })
  }
}

test('what only the member may see lies encrypted on the phone, and goes when he does, used in this run or not', async () => {
  let key = 'one'
  services.lazy<unknown>(KeychainService, () => ({ get: async () => key }))
  answers.h = { text: 'Liebe Erika' }
  await look(new Letters(), 'h')
  const onDisk = async () => (await (await caches.open('letters')).match('/h'))?.text()
  await expect.poll(onDisk).toBeTruthy()
  expect(await onDisk()).not.toContain('Erika')
  expect(await (await new Letters().stored('h'))?.text()).toBe('Liebe Erika')
  key = 'two'
  expect(await new Letters().stored('h')).toBeUndefined()
  registerFiles(services, Letters, 'member')
  clearing.next('project')
  expect(await onDisk()).toBeTruthy()
  clearing.next('login')
  await expect.poll(onDisk).toBeUndefined()
})

test('what was on its way when all was removed is kept no more', async () => {
  const store = start()
  let arrive = (_: string) => {}
  answers.i = { text: '', wait: new Promise((resolve) => (arrive = resolve)) }
  const looking = look(store, 'i')
  await expect.poll(() => asked).toEqual(['i'])
  await store.removeAll()
  arrive('i')
  await looking
  expect(await start().stored('i')).toBeUndefined()
})

test('the log names a picture that can’t be had, but not whom it was sent to', async () => {
  const lines: string[] = []
  const stop = addLogOutput(({ text }) => lines.push(text))
  setLogLevel('fine')
  const address = 'https://mail.example/head.png?for=erika'
  answers[address] = new BadResponseException('')
  await expect(look(start(), address)).rejects.toThrow(BadResponseException)
  setLogLevel('off')
  stop()
  expect(lines).toEqual(['Failed to download file https://mail.example/head.png'])
})
