/** Keeps the whole app above the phone's keyboard. iOS lays that over the page; elsewhere the page shrinks by itself. */
export function stayAboveKeyboard(page: Window) {
  const { visualViewport: visible, document } = page
  visible?.addEventListener('resize', () => {
    // The member sees less of an enlarged page too.
    const covered = visible.scale === 1 ? Math.max(0, document.documentElement.clientHeight - visible.height) : 0
    document.documentElement.style.setProperty('--keyboard', `${covered}px`)
    if (!covered) return
    // iOS had moved the page to show the field.
    page.scrollTo(0, 0)
    document.activeElement?.scrollIntoView({ block: 'nearest' })
  })
}
