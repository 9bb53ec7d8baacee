const rest = 500

/**
 * After a tap a button rests for half a second, so that a double tap acts once. Those that are meant for quick taps, such
 * as a keypad's, stand in an element with `data-quick`.
 */
export function restAfterTap(page: Document) {
  const resting = new Set<Element>()
  const covers =
    ({ clientX: x, clientY: y }: MouseEvent) =>
    (button: Element) => {
      const { left, right, top, bottom } = button.getBoundingClientRect()
      return x >= left && x <= right && y >= top && y <= bottom
    }
  const listen = (event: MouseEvent) => {
    const button = (event.target as Element).closest('button, a[href]')
    // A finger reaches what lies behind a resting button; the keyboard reaches the button itself.
    if ((button && resting.has(button)) || (event.detail > 0 && [...resting].some(covers(event)))) {
      event.preventDefault()
      event.stopPropagation()
    } else if (button && !button.closest('[data-quick], [role=tab]')) {
      resting.add(button)
      button.setAttribute('data-resting', '')
      setTimeout(() => {
        resting.delete(button)
        button.removeAttribute('data-resting')
      }, rest)
    }
  }
  page.addEventListener('click', listen, true)
  return () => page.removeEventListener('click', listen, true)
}
