/** As long as the fingers of a double tap need, and the movement of a page or sheet. */
const untilArrived = 300
const untilNextTap = 500

/**
 * Lets a double tap act once. After a tap a button rests for half a second. When the tap has taken it away, as one that
 * opens or closes a page does, all rests until what comes has arrived. Buttons for quick taps, such as a keypad's, stand in
 * an element with `data-quick`. In one with `data-acting` an action runs: no button in it begins another, and the others
 * needn't rest.
 */
export function restAfterTap(page: Document) {
  const resting = new Set<Element>()
  const rest = (element: Element, time: number) => {
    resting.add(element)
    element.setAttribute('data-resting', '')
    setTimeout(() => {
      resting.delete(element)
      element.removeAttribute('data-resting')
    }, time)
  }
  const restAllOnceGone = (button: Element) => {
    const observer = new MutationObserver(() => {
      if (button.isConnected && !button.closest('[inert]:not([data-acting])')) return
      observer.disconnect()
      rest(page.documentElement, untilArrived)
    })
    observer.observe(page, { subtree: true, childList: true, attributeFilter: ['inert'] })
    setTimeout(() => observer.disconnect(), untilNextTap)
  }

  const listen = (event: MouseEvent) => {
    const button = (event.target as Element).closest('button, a[href]')
    // A finger reaches what lies behind a resting button; the keyboard reaches the button itself.
    if (
      button?.closest('[data-acting]') ||
      [...resting].some((element) => element === button || covers(element, event))
    ) {
      event.preventDefault()
      event.stopPropagation()
    } else if (button && !button.closest('[data-quick], [role=tab]')) {
      rest(button, untilNextTap)
      restAllOnceGone(button)
    }
  }
  page.addEventListener('click', listen, true)
  return () => page.removeEventListener('click', listen, true)
}

function covers(element: Element, { detail, clientX: x, clientY: y }: MouseEvent) {
  const { left, right, top, bottom } = element.getBoundingClientRect()
  return detail > 0 && x >= left && x <= right && y >= top && y <= bottom
}
