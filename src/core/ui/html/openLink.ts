import { createContext } from 'react'
import { LauncherService } from '../../device/launcher'
import { services } from '../../services'

/** A page's own way with some links of the document that it shows; it answers whether this was one of them. */
export const OwnWay = createContext<(link: string) => boolean>(() => false)

/** A tapped link of a document never leads the app away from itself. */
export function openLink(
  event: Pick<Event, 'target' | 'preventDefault'>,
  document: ParentNode,
  ownWay: (link: string) => boolean,
) {
  const link = (event.target as Element).closest('a')?.getAttribute('href')
  if (!link) return
  event.preventDefault()
  // Cleaned markup bears its names with a prefix, so that none hides a property of the page.
  if (link.startsWith('#')) document.querySelector(`[id="user-content-${CSS.escape(link.slice(1))}"]`)?.scrollIntoView()
  else if (!ownWay(link)) services.get(LauncherService).launchUrl(link)
}
