import { answerOf, openDevice, readDevice } from '../../device/browser/deviceDatabase'
import type { Entries } from '../../device/phone'
import { keptPages } from '../../navigation/keptPages'
import { importKey, type Sealed, unseal } from '../../sealed'
import { colourBar, putTheme } from '../theme/themeStyle'
import { painted } from './painted'

/** A page as the member has left it, and the style rules that it needs. */
export interface LastScreen {
  /** Whose it is: the browser may still have it when another member has logged in. */
  user: string | null
  html: string
  css: string
  /** What the editors have set over the built-in theme. */
  theme: string
  /** The open pages, as the browser keeps them when it loads the app anew. */
  pages: string
}

/** The last screen in place of the app, and what the member has done there meanwhile. */
export interface ShownScreen {
  place: HTMLElement
  view: ShadowRoot
  tapped?: HTMLElement
  scrolled: Set<Element>
}

type Keychain = Pick<Entries, 'get'>

/** What the member sees is encrypted as what the database holds. Without a session there is no member. */
export async function findMember(keychain: Keychain) {
  const [key, session, leaving, user = null] = await Promise.all(
    (['DatabaseEncryptionKey', 'AuthorizationToken', 'LogOutBegun', 'AuthorizationUser'] as const).map((entry) =>
      keychain.get(entry),
    ),
  )
  if (!key || !session || leaving) throw new Error('The last screen belongs to nobody')
  return { key: await importKey(key), user }
}

/** Beside the keychain's own key: for a new store, windows that are still open would lose the database. */
const store = 'keys'
const entry = 'LastScreen'

const readKept = (): Promise<Sealed | undefined> =>
  readDevice((db) => answerOf(db.transaction(store).objectStore(store).get(entry)), undefined)

/** Keeps another last screen, or none. */
export async function putLastScreen(sealed: Sealed | undefined) {
  const kept = (await openDevice().opened).transaction(store, 'readwrite').objectStore(store)
  const request: IDBRequest = sealed ? kept.put(sealed, entry) : kept.delete(entry)
  await answerOf(request)
}

export const forgetLastScreen = () => putLastScreen(undefined).catch(() => undefined)

/**
 * Puts the last screen in place of the app until that has started, for which an old phone needs seconds. Reads nothing but
 * the database before: the browser lets the page wait for localStorage as long as for all of this.
 */
export async function showLastScreen(keychain: Keychain): Promise<ShownScreen | undefined> {
  // A link leads to another page.
  if (location.pathname !== '/') return
  try {
    const finding = findMember(keychain)
    // Without a member there is no last screen either.
    finding.catch(() => undefined)
    const reading = readKept()
    // The browser answers it while the disk is busy.
    const open = keptPages()
    const kept = await reading
    if (!kept) return
    const { key, user } = await finding
    const screen: LastScreen = JSON.parse(new TextDecoder().decode(await unseal(key, kept)))
    if (screen.user !== user) throw new Error('The last screen is another member’s')
    // So does the browser's reload.
    if (open.length && JSON.stringify(open) !== screen.pages) return
    // The page's first script may be quicker than the page.
    while (!document.body) await new Promise((resolve) => setTimeout(resolve))
    const isThemed = putTheme(screen.theme)
    const shown = show(screen)
    // The app keeps an old phone too busy to paint it later.
    await painted()
    if (isThemed) colourBar()
    return shown
  } catch {
    // The session has ended, or another version has written it.
    forgetLastScreen()
  }
}

/** Pictures that the app has yet to bring, as they wait in it, without the browser's frame. */
const waiting = 'img:not([src]) { background: var(--bone); clip-path: inset(1px) }'

function show({ html, css }: LastScreen) {
  const place = document.createElement('div')
  place.style.cssText =
    'position: absolute; inset: 0; max-width: var(--widest); margin-inline: auto; background: var(--surface)'
  // Apart from the app: nothing on the page finds two of anything.
  const view = place.attachShadow({ mode: 'closed' })
  const shown: ShownScreen = { place, view, scrolled: new Set() }
  view.innerHTML = html
  const style = document.createElement('style')
  style.textContent = `${css} * { animation: none !important } ${waiting}`
  view.prepend(style)
  view.addEventListener('click', (event) => {
    event.preventDefault()
    if (shown.tapped) shown.tapped.style.opacity = ''
    shown.tapped = (event.target as Element).closest<HTMLElement>('button, a') ?? undefined
    // Until the app can do it, the member sees that it has been heard.
    if (shown.tapped) shown.tapped.style.opacity = '0.6'
  })
  view.addEventListener('scroll', ({ target }) => shown.scrolled.add(target as Element), true)
  document.body.append(place)
  return shown
}
