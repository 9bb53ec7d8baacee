/**
 * Where a step gives way to the next, the focused button often goes with it. The focus stays on the page then, or a screen
 * reader would say nothing of the new step and begin at the top of the document.
 */
export function keepFocus(page: Document) {
  let focused: Element | null = null
  const remember = ({ target }: FocusEvent) => {
    focused = target as Element
  }
  page.addEventListener('focusin', remember)
  const changes = new MutationObserver(() => {
    if (!focused || focused.isConnected) return
    focused = null
    if (page.activeElement === page.body)
      page.querySelector<HTMLElement>('[data-state=top] [tabindex="-1"]')?.focus({ preventScroll: true })
  })
  changes.observe(page.body, { subtree: true, childList: true })
  return () => {
    page.removeEventListener('focusin', remember)
    changes.disconnect()
  }
}
