/** On the windows that stand in for the in-app browser, and between them and the app. */
export const mark = 'vyr_in_app_browser'
export const channel = new BroadcastChannel('vyr_links')

/**
 * Whether this page is a window that the app has opened for another site, sent back to us: its link goes to the app, and
 * it closes.
 */
export function returnsLink() {
  if (!sessionStorage.getItem(mark)) return false
  channel.postMessage(location.href)
  close()
  return true
}
