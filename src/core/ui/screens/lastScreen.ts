import { lastScreenEntry as entry } from '../../device/browser/ahead'
import { findKeychain } from '../../device/findKeychain'
import { keptPages } from '../../navigation/keptPages'
import { importKey, sealWhole, unsealWhole } from '../../sealed'
import { showStoredTheme } from '../theme/themeStyle'
import { painted } from './painted'

/** A page as the member has left it, and the style rules that it needs. */
interface LastScreen {
  /** Whose it is: the browser may still have it when another member has logged in. */
  user: string | null
  html: string
  css: string
  /** The open pages, as the browser keeps them when it loads the app anew. */
  pages: string
}

/** What the member sees is encrypted as what the database holds. Without a session there is no member. */
async function findMember() {
  const keychain = await findKeychain()
  const [key, session, leaving, user = null] = await Promise.all(
    (['DatabaseEncryptionKey', 'AuthorizationToken', 'LogOutBegun', 'AuthorizationUser'] as const).map((entry) =>
      keychain.get(entry),
    ),
  )
  if (!key || !session || leaving) throw new Error('The last screen belongs to nobody')
  return { key: await importKey(key), user }
}

let place: HTMLElement | undefined
let view: ShadowRoot | undefined
let tapped: HTMLElement | undefined
const scrolled = new Set<Element>()

/** Puts the last screen in place of the app until that has started, for which an old phone needs seconds. */
export async function showLastScreen() {
  const kept = localStorage.getItem(entry)
  // A link leads to another page.
  if (!kept || location.pathname !== '/') return
  try {
    const finding = findMember()
    // While the disk is busy.
    finding.catch(() => undefined)
    const sealed = atob(kept)
    const bytes = new Uint8Array(sealed.length)
    for (let at = 0; at < bytes.length; at++) bytes[at] = sealed.charCodeAt(at)
    const open = keptPages()
    showStoredTheme()
    const { key, user } = await finding
    const text = new TextDecoder().decode(await unsealWhole(key, bytes))
    const screen: LastScreen = JSON.parse(text)
    if (screen.user !== user) throw new Error('The last screen is another member’s')
    // So does the browser's reload.
    if (open.length && JSON.stringify(open) !== screen.pages) return
    show(screen)
    // The app keeps an old phone too busy to paint it later.
    await painted()
  } catch {
    // The session has ended, or another version has written it.
    forgetLastScreen()
  }
}

/** Pictures that the app has yet to bring, as they wait in it, without the browser's frame. */
const waiting = 'img:not([src]) { background: var(--bone); clip-path: inset(1px) }'

function show({ html, css }: LastScreen) {
  place = document.createElement('div')
  place.style.cssText =
    'position: absolute; inset: 0; max-width: var(--widest); margin-inline: auto; background: var(--surface)'
  // Apart from the app: nothing on the page finds two of anything.
  view = place.attachShadow({ mode: 'closed' })
  view.innerHTML = html
  const style = document.createElement('style')
  style.textContent = `${css} * { animation: none !important } ${waiting}`
  view.prepend(style)
  view.addEventListener('click', (event) => {
    event.preventDefault()
    if (tapped) tapped.style.opacity = ''
    tapped = (event.target as Element).closest<HTMLElement>('button, a') ?? undefined
    // Until the app can do it, the member sees that it has been heard.
    if (tapped) tapped.style.opacity = '0.6'
  })
  view.addEventListener('scroll', ({ target }) => scrolled.add(target as Element), true)
  document.body.append(place)
}

export const isLastScreenShown = () => !!place

/** Scrolls the app as the member scrolls meanwhile, so that it fetches what he looks at. */
export function scrollAlong(app: Element) {
  for (const element of scrolled) {
    const { scrollTop: top, scrollLeft: left } = element
    findTwin(element, app)?.scrollTo({ top, left, behavior: 'instant' })
  }
}

/** What the member has tapped meanwhile, as soon as the app has it. */
export const findTapped = (app: Element) => tapped && findTwin(tapped, app, wordsOf)

/** Gives way to the app, where what the member has tapped meanwhile happens. */
export function leaveLastScreen(app: Element) {
  if (!place) return
  const button = findTapped(app)
  place.remove()
  button?.click()
  place = view = tapped = undefined
  scrolled.clear()
}

/** Its name and what it is about: what stands in its place by now may be another offer, with a button of the same name. */
const wordsOf = (button: Element) =>
  `${button.ariaLabel ?? button.textContent} ${button.closest('[data-about]')?.getAttribute('data-about')}`

/** The same one of those that look alike and have the same to say. */
function findTwin(element: Element, app: Element, says: (one: Element) => unknown = () => undefined) {
  const alike = (root: ParentNode) =>
    [...root.querySelectorAll<HTMLElement>([element.localName, ...element.classList].join('.'))].filter(
      (one) => says(one) === says(element),
    )
  return alike(app)[alike(view!).indexOf(element as HTMLElement)]
}

/** Keeps the first page of the app as it is now. */
export async function keepLastScreen(page: Element, mayKeep: () => boolean) {
  // In a document without a window: the browser never lets go of a copy whose pictures may still load.
  const copy = document.implementation.createHTMLDocument().importNode(page, true)
  // Pictures out of the cache have another address in each run.
  for (const picture of copy.querySelectorAll('img[src^="blob:"]')) picture.removeAttribute('src')
  const copies = copy.querySelectorAll('section')
  page.querySelectorAll('section').forEach((section, at) => {
    const { top, height } = section.getBoundingClientRect()
    const { style } = copies[at]!
    // Laid out when the member scrolls there.
    if (top >= innerHeight) style.cssText += `; content-visibility: auto; contain-intrinsic-height: ${height}px`
    if (top < innerHeight * 1.5) return
    // Whoever scrolls so far has the app by then: what lies there costs the next start nothing.
    copies[at]!.replaceChildren()
    style.height = `${height}px`
  })
  const html = copy.outerHTML
  // Nor of one that listens for the dark theme.
  for (const source of copy.querySelectorAll('source')) source.remove()
  const { key, user } = await findMember()
  const screen: LastScreen = { user, html, css: await rulesFor(html), pages: JSON.stringify(keptPages()) }
  const sealed = await sealWhole(key, new TextEncoder().encode(JSON.stringify(screen)))
  const text = Array.from(sealed, (byte) => String.fromCharCode(byte)).join('')
  // The member may have logged out meanwhile.
  if (mayKeep()) localStorage.setItem(entry, btoa(text))
}

export const forgetLastScreen = () => localStorage.removeItem(entry)

const rule = /[^{}]+\{(?:[^{}]|\{(?:[^{}]|\{[^{}]*\})*\})*\}/g

/**
 * The page's own rules and those for all elements, as they are written: what the browser tells of a rule lacks the font
 * that comes from the theme wherever the rule gives it another size.
 */
async function rulesFor(html: string) {
  const rules = [...document.styleSheets].map(({ href, ownerNode }) =>
    href ? rulesOf(href) : split(ownerNode?.textContent ?? ''),
  )
  const concerns = (text: string) => {
    const classes = text.match(/\.[a-z_][\w-]*/gi)
    return !classes || classes.some((name) => html.includes(name.slice(1)))
  }
  return (await Promise.all(rules)).flat().filter(concerns).join('\n')
}

const split = (text: string): readonly string[] => text.match(rule) ?? []

/** By the files' addresses, which change with what they say. */
const files = new Map<string, Promise<readonly string[]>>()

function rulesOf(address: string) {
  const known = files.get(address)
  if (known) return known
  const coming = fetch(address).then(async (answer) => split(await answer.text()))
  files.set(address, coming)
  coming.catch(() => files.delete(address))
  return coming
}
