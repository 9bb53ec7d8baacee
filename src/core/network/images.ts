import { logger } from '../device/logger'
import { services } from '../services'
import { ApiClient } from './apiClient'
import { imageDownload } from './downloadLimits'
import { filePath } from './path'

const folder = 'vyr_images'
const most = 100
const daysKept = 90
const day = 24 * 60 * 60 * 1000
const storedAt = 'x-stored-at'
const log = logger('VyrImagesService')

/** The platform's pictures. It gives them only to calls with the app's headers, so the page can't fetch them itself. */
export class VyrImagesService {
  /** An address in this page for each picture that was shown, the latest last. */
  readonly #shown = new Map<string, string>()
  readonly #loading = new Map<string, Promise<string>>()
  readonly #waiting: (() => void)[] = []
  #running = 0

  /** The picture's address, if it is at hand. */
  ready(file: string) {
    return this.#shown.get(file)
  }

  load(file: string): Promise<string> {
    const ready = this.#shown.get(file)
    if (ready) return Promise.resolve(ready)
    const loading =
      this.#loading.get(file) ??
      this.#find(file)
        .then((picture) => this.#show(file, picture))
        .finally(() => this.#loading.delete(file))
    this.#loading.set(file, loading)
    return loading
  }

  /** A picture that only the member may see: it is kept nowhere. */
  loadPrivate(file: string): Promise<Blob> {
    return services
      .get(ApiClient)
      .download({ client: 'platform', path: `/me${filePath(file)}`, member: true }, imageDownload)
  }

  async #find(file: string) {
    const path = filePath(file)
    // Without a safe connection, browsers have no store.
    const store = await globalThis.caches?.open(folder).catch(() => undefined)
    const stored = await store?.match(path)
    if (stored && Date.now() - Number(stored.headers.get(storedAt)) < daysKept * day) return stored.blob()
    const picture = await this.#inTurn(() =>
      services.get(ApiClient).download({ client: 'platform', path }, imageDownload),
    )
    const headers = { 'content-type': picture.type, [storedAt]: String(Date.now()) }
    store
      ?.put(path, new Response(picture, { headers }))
      .then(() => dropOldest(store))
      .catch((error) => log.warning(`A picture can't be stored: ${error}`))
    return picture
  }

  #show(file: string, picture: Blob) {
    const address = URL.createObjectURL(picture)
    this.#shown.set(file, address)
    const [oldest] = this.#shown
    if (oldest && this.#shown.size > most) {
      this.#shown.delete(oldest[0])
      URL.revokeObjectURL(oldest[1])
    }
    return address
  }

  /** Ten at a time, so that pictures don't keep the data waiting. */
  async #inTurn<T>(fetch: () => Promise<T>) {
    if (this.#running >= 10) await new Promise<void>((resolve) => this.#waiting.push(resolve))
    this.#running++
    try {
      return await fetch()
    } finally {
      this.#running--
      this.#waiting.shift()?.()
    }
  }
}

async function dropOldest(store: Cache) {
  const all = await store.keys()
  await Promise.all(all.slice(0, Math.max(0, all.length - most)).map((request) => store.delete(request)))
}
