import { fromBase64 } from '../../base64'
import type { Entries } from '../../device/phone'
import { keptPages } from '../../navigation/keptPages'
import { importKey, unsealWhole } from '../../sealed'
import { colourBar, putStoredTheme } from '../theme/themeStyle'
import { painted } from './painted'

/** Where it lies in localStorage. */
export const lastScreenEntry = 'LastScreen'

/** A page as the member has left it, and the style rules that it needs. */
export interface LastScreen {
  /** Whose it is: the browser may still have it when another member has logged in. */
  user: string | null
  html: string
  css: string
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

/** The last screen, where there is one to show: a link leads to another page. */
export const keptScreen = () => (location.pathname === '/' ? localStorage.getItem(lastScreenEntry) : null)

/** Puts the last screen in place of the app until that has started, for which an old phone needs seconds. */
export async function showLastScreen(kept: string, keychain: Keychain): Promise<ShownScreen | undefined> {
  try {
    const finding = findMember(keychain)
    // While the disk is busy.
    finding.catch(() => undefined)
    const bytes = fromBase64(kept)
    const open = keptPages()
    const isThemed = putStoredTheme()
    const { key, user } = await finding
    const text = new TextDecoder().decode(await unsealWhole(key, bytes))
    const screen: LastScreen = JSON.parse(text)
    if (screen.user !== user) throw new Error('The last screen is another member’s')
    // So does the browser's reload.
    if (open.length && JSON.stringify(open) !== screen.pages) return
    // The page's first script may be quicker than the page.
    while (!document.body) await new Promise((resolve) => setTimeout(resolve))
    const shown = show(screen)
    // The app keeps an old phone too busy to paint it later.
    await painted()
    if (isThemed) colourBar()
    return shown
  } catch {
    // The session has ended, or another version has written it.
    localStorage.removeItem(lastScreenEntry)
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
