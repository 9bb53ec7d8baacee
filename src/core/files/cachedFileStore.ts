import { catchError, defer, from, map, type Observable } from 'rxjs'
import { urlWithoutQuery } from '../device/links'
import { type AppLogger, logger } from '../device/logger'
import { ApiNotFoundException, BadResponseException, NoConnectionException } from '../errors'
import { inTurn } from '../inTurn'
import { ApiClient, type Call } from '../network/apiClient'
import { type DownloadLimits, ImageRejection } from '../network/downloadLimits'
import { services } from '../services'
import { fetchOutside } from './fetchOutside'
import { guardImage } from './guardImage'
import type { VyrImageSecurityPolicy } from './imagePolicies'
import { sealFile, unsealFile } from './sealedFile'

interface Source {
  /** On the phone. */
  folder: string
  /** For what only the member may see: it lies there encrypted. */
  sealed?: boolean
  /** What isn't there yet may come at any moment: each look asks for it again. */
  mayCome?: boolean
  /** Under this name it writes into the log. */
  log: string
  /** What the log calls one of its files, before its key, and all of them. */
  called?: readonly [one: string, all: string]
  /** As many files stay; the oldest go first. */
  most?: number
  /** So many come at a time, so that files don't keep the data waiting. */
  parallel?: number
  limits: DownloadLimits
  /** Where the file is: at a back end, or anywhere in the web. */
  call: (key: string) => Call | URL
  /** Where the answer only holds the file. */
  unpack?: (answer: Blob) => Promise<Blob>
  /** For images: what they may be. */
  policy?: VyrImageSecurityPolicy
}

interface Kept {
  file: Blob
  /** Of an image that is larger than any screen. */
  smaller?: Blob
  storedAt: number
  /** Until then nobody asks for a newer one. */
  goodUntil: number
  address?: string
}

const seconds = 1000
const day = 24 * 60 * 60 * seconds
const longest = 90 * day
const missingFor = 600 * seconds
const storedAt = 'x-stored-at'
const goodUntil = 'x-good-until'
const isLarge = 'x-large'

/**
 * Files from a back end. What is stored shows at once, without a network too, and gives way to a newer one as soon as
 * that is here.
 */
export class CachedFileStore {
  readonly #source: Source & Required<Pick<Source, 'most' | 'called'>>
  readonly #log: AppLogger
  /** What this run has used, the latest last. */
  readonly #used = new Map<string, Kept>()
  readonly #running = new Map<string, Promise<Kept>>()
  readonly #missing: Map<string, number>
  readonly #next: ReturnType<typeof inTurn>
  /** What is stored before a file is removed doesn't come back behind it. */
  readonly #change = inTurn(1)
  /** Counts how often all was removed: what was on its way then is kept no more. */
  #emptied = 0

  constructor(source: Source) {
    this.#source = { most: 100, called: ['file', 'files'], ...source }
    this.#next = inTurn(source.parallel ?? 10)
    this.#log = logger(source.log)
    const missing: [string, number][] = JSON.parse(localStorage.getItem(this.#missingEntry) ?? '[]')
    this.#missing = new Map(missing.filter(([, until]) => until <= Date.now() + day))
  }

  /** The file, and a newer one where there is one. Fails only where there is neither. */
  watch(key: string): Observable<Blob> {
    return defer(() => from(this.#versions(key))).pipe(map(({ file }) => file))
  }

  /** The same as addresses in this page. */
  watchAddress(key: string): Observable<string> {
    return defer(() => from(this.#versions(key))).pipe(map(addressOf))
  }

  /** One that mostly isn't there, in place of a built-in one: where there is none, nobody asks again for a day. */
  watchReplacement(key: string): Observable<Blob> {
    return this.watch(key).pipe(
      catchError((error) => {
        if (isMissing(error)) this.refuse(key, day)
        throw error
      }),
    )
  }

  /** The file's address, if it is at hand. */
  ready(key: string) {
    const kept = this.#used.get(key)
    return kept && addressOf(kept)
  }

  /** What has been fetched before; asks nobody. */
  async stored(key: string) {
    return (this.#used.get(key) ?? (await this.#stored(key)))?.file
  }

  /** Gets all that is stored at hand, before anything asks for it. */
  async prepare() {
    const store = await this.#open()
    const keys = (await store?.keys()) ?? []
    await Promise.all(keys.map(({ url }) => this.#stored(decodeURIComponent(new URL(url).pathname.slice(1)))))
  }

  async remove(key: string) {
    this.#forget(key)
    const wasThere = await this.#change(async () => (await this.#open())?.delete(pathOf(key)))
    if (wasThere) this.#log.fine(`Removed ${this.#named(key)} from cache`)
  }

  /** The file can't be shown: for a while it counts as missing. */
  refuse(key: string, time = missingFor) {
    this.#missing.set(key, Date.now() + time)
    const known = [...this.#missing].filter(([, until]) => Date.now() < until && until < Number.POSITIVE_INFINITY)
    localStorage.setItem(this.#missingEntry, JSON.stringify(known))
    return this.remove(key)
  }

  /** Remembered over a restart, so that no start asks for them all again. */
  get #missingEntry() {
    return `missingFiles.${this.#source.folder}`
  }

  async removeAll() {
    this.#emptied++
    for (const key of [...this.#used.keys()]) this.#forget(key)
    this.#missing.clear()
    localStorage.removeItem(this.#missingEntry)
    await this.#change(async () => globalThis.caches?.delete(this.#source.folder))
    this.#log.fine(`Removed all ${this.#source.called[1]} from cache`)
  }

  async *#versions(key: string) {
    const kept = this.#used.get(key) ?? (await this.#stored(key))
    if (kept) yield kept
    if (kept && isGood(kept)) return
    try {
      const newest = await this.#join(key)
      if (newest !== kept) yield newest
    } catch (error) {
      if (!kept) throw error
      this.#log.info(`No newer ${this.#named(key)}: ${error}`)
    }
  }

  async #stored(key: string) {
    const emptied = this.#emptied
    const stored = await (await this.#open())?.match(pathOf(key))
    const since = Number(stored?.headers.get(storedAt))
    if (!stored || Date.now() - since > longest) return undefined
    const file = this.#source.sealed ? await unsealFile(await stored.blob()) : await stored.blob()
    if (!file) return undefined
    // What was fetched has been checked; only this must be done anew.
    const smaller = stored.headers.get(isLarge) ? await this.#guard(key, file) : undefined
    if (emptied !== this.#emptied) return undefined
    return this.#use(key, { file, smaller, storedAt: since, goodUntil: Number(stored.headers.get(goodUntil)) })
  }

  #join(key: string) {
    const running = this.#running.get(key) ?? this.#fetch(key).finally(() => this.#running.delete(key))
    this.#running.set(key, running)
    return running
  }

  async #fetch(key: string): Promise<Kept> {
    const { limits, call, unpack } = this.#source
    if (Date.now() < (this.#missing.get(key) ?? 0)) throw new BadResponseException('Still missing')
    const emptied = this.#emptied
    try {
      const { file: answer, headers } = await this.#next(async () => {
        const place = call(key)
        return place instanceof URL
          ? fetchOutside(place.href, limits)
          : services.get(ApiClient).fetchFile(place, limits)
      })
      const file = unpack ? await unpack(answer) : answer
      const smaller = await this.#guard(key, file)
      const now = Date.now()
      const fetched = { file, smaller, storedAt: now, goodUntil: now + maxAge(headers) * seconds }
      if (emptied !== this.#emptied) return fetched
      this.#change(() => this.#store(key, fetched)).catch((error) =>
        this.#log.warning(`Can't store ${this.#named(key)}: ${error}`),
      )
      const kept = this.#used.get(key)
      if (!kept || !(await isSame(kept.file, file))) return this.#use(key, fetched)
      kept.storedAt = fetched.storedAt
      kept.goodUntil = fetched.goodUntil
      return kept
    } catch (error) {
      if (isMissing(error)) await (this.#source.mayCome ? this.remove(key) : this.refuse(key))
      // It won't get better while the app runs.
      if (error instanceof ImageRejection) await this.refuse(key, Number.POSITIVE_INFINITY)
      // Most of the editors' own pictures are missing, and without a network all are: nothing is wrong with those.
      const isWrong = !isMissing(error) && !(error instanceof NoConnectionException)
      if (isWrong && !this.#used.has(key)) this.#log.severe(`Failed to download ${this.#named(key)}`, error)
      throw error
    }
  }

  /** For the log: an address in a message may say behind its "?" whom it was sent to. */
  #named(key: string) {
    return `${this.#source.called[0]} ${urlWithoutQuery(key)}`
  }

  #use(key: string, kept: Kept) {
    this.#forget(key)
    this.#used.set(key, kept)
    const [oldest] = this.#used.keys()
    if (oldest !== undefined && this.#used.size > this.#source.most) this.#forget(oldest)
    return kept
  }

  #forget(key: string) {
    const address = this.#used.get(key)?.address
    this.#used.delete(key)
    // A view may just be about to show it.
    if (address) setTimeout(() => URL.revokeObjectURL(address), 60 * seconds)
  }

  /** Refuses an image that could do harm; answers a smaller copy where it is too large to show as it is. */
  async #guard(key: string, file: Blob) {
    const { policy, folder } = this.#source
    const shown = policy && (await guardImage(file, policy, `${folder}/${key}`))
    return shown === file ? undefined : shown
  }

  async #store(key: string, { file, smaller, storedAt: since, goodUntil: until }: Kept) {
    const store = await this.#open()
    if (!store) return
    const headers = {
      'content-type': file.type,
      [storedAt]: String(since),
      [goodUntil]: String(until),
      ...(smaller && { [isLarge]: 'true' }),
    }
    await store.put(pathOf(key), new Response(this.#source.sealed ? await sealFile(file) : file, { headers }))
    const all = await store.keys()
    await Promise.all(all.slice(0, Math.max(0, all.length - this.#source.most)).map((old) => store.delete(old)))
  }

  /** Without a safe connection, browsers have no store. */
  async #open() {
    return globalThis.caches?.open(this.#source.folder).catch(() => undefined)
  }
}

const isMissing = (error: unknown) =>
  error instanceof ApiNotFoundException || (error instanceof BadResponseException && error.status === 404)
/** One from the future was stored while the phone's clock was ahead. */
const isGood = ({ storedAt, goodUntil }: Kept) => storedAt <= Date.now() && Date.now() < goodUntil
const pathOf = (key: string) => `/${encodeURIComponent(key)}`

function addressOf(kept: Kept) {
  kept.address ??= URL.createObjectURL(kept.smaller ?? kept.file)
  return kept.address
}

/** In seconds: a week, where the back end says nothing. */
function maxAge(headers: Headers) {
  const parts = (headers.get('cache-control') ?? '').toLowerCase().split(/\s*,\s*/)
  if (parts.includes('no-cache') || parts.includes('no-store')) return 0
  const age = parts.map((part) => /^max-age=(\d+)$/.exec(part)?.[1]).find(Number)
  return age ? Number(age) : 7 * 24 * 3600
}

async function isSame(one: Blob, other: Blob) {
  if (one.size !== other.size || one.type !== other.type) return false
  const [first, second] = await Promise.all([one, other].map(async (file) => new Uint8Array(await file.arrayBuffer())))
  return first!.every((byte, at) => byte === second![at])
}
