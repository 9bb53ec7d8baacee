import { findKeychain } from '../../device/findKeychain'
import { keptPages } from '../../navigation/keptPages'
import { seal } from '../../sealed'
import { shownTheme } from '../theme/themeStyle'
import { findMember, type LastScreen, putLastScreen, type ShownScreen, showLastScreen } from './showLastScreen'

let shown: ShownScreen | undefined

/** Waits for home as it was last, which a browser's first script shows already. A shell's keychain needs the plugins. */
export async function lastScreen() {
  shown = await (globalThis.lastScreen ?? showLastScreen({ get: async (name) => (await findKeychain()).get(name) }))
}

export const isLastScreenShown = () => !!shown

/** Scrolls the app as the member scrolls meanwhile, so that it fetches what he looks at. */
export function scrollAlong(app: Element) {
  for (const element of shown?.scrolled ?? []) {
    const { scrollTop: top, scrollLeft: left } = element
    findTwin(element, app)?.scrollTo({ top, left, behavior: 'instant' })
  }
}

/** What the member has tapped meanwhile, as soon as the app has it. */
export const findTapped = (app: Element) => shown?.tapped && findTwin(shown.tapped, app, wordsOf)

/** Gives way to the app, where what the member has tapped meanwhile happens. */
export function leaveLastScreen(app: Element) {
  if (!shown) return
  const button = findTapped(app)
  shown.place.remove()
  button?.click()
  shown = undefined
}

/** Its name and what it is about: what stands in its place by now may be another offer, with a button of the same name. */
const wordsOf = (button: Element) =>
  `${button.ariaLabel ?? button.textContent} ${button.closest('[data-about]')?.getAttribute('data-about')}`

/** The same one of those that look alike and have the same to say. */
function findTwin(element: Element, app: Element, says?: (one: Element) => unknown) {
  // Another version of the app has other classes for the same: the words must do.
  const selector = says ? element.localName : [element.localName, ...element.classList].join('.')
  const alike = (root: ParentNode) =>
    [...root.querySelectorAll<HTMLElement>(selector)].filter((one) => says?.(one) === says?.(element))
  return alike(app)[alike(shown!.view).indexOf(element as HTMLElement)]
}

/** Keeps the first page of the app as it is now. */
export async function keepLastScreen(page: Element, mayKeep: () => boolean) {
  // In a document without a window: the browser never lets go of a copy whose pictures may still load.
  const copy = document.implementation.createHTMLDocument().importNode(page, true)
  // Pictures out of the cache have another address in each run.
  for (const picture of copy.querySelectorAll('img[src^="blob:"]')) picture.removeAttribute('src')
  // The words come first: a browser would read all pictures before it shows any of them.
  for (const picture of copy.querySelectorAll('img')) picture.loading = 'lazy'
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
  const { key, user } = await findMember(await findKeychain())
  const screen: LastScreen = {
    user,
    html,
    css: await rulesFor(html),
    theme: shownTheme(),
    pages: JSON.stringify(keptPages()),
  }
  const sealed = await seal(key, new TextEncoder().encode(JSON.stringify(screen)))
  // The member may have logged out meanwhile.
  if (mayKeep()) await putLastScreen(sealed)
}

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
