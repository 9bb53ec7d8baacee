import { services } from '../services'

/** Has the member tap once more; answers whether he has. */
export abstract class FurtherTap {
  abstract ask(): Promise<boolean>
}

/**
 * Whether the browser lets the page open something now. Chromium does for some seconds after a tap. Safari does at the tap
 * itself, and as long as nothing but promises was waited for since: so long the page still has the tap's event.
 */
export const isAtTap = () =>
  'userAgentData' in navigator
    ? navigator.userActivation.isActive
    : window.event?.type === 'click' && window.event.isTrusted

/**
 * The one way from the page to a window, another app, or a choice of files or people. Where the tap was too long ago for
 * that, the member taps once more. Answers false when he doesn't.
 */
export async function openOutside<T>(open: () => T | Promise<T>, askForTap = () => services.get(FurtherTap).ask()) {
  return (isAtTap() || (await askForTap())) && open()
}
