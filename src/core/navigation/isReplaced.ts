/**
 * Whether another version of the app lies where this one came from: its files may be gone, and nothing but a reload brings
 * the rest. The login page of a hotel's network is none.
 */
export async function isReplaced() {
  // One names the file that the app begins with, the other all that it loads.
  const own = document.querySelectorAll('script[type=module][src], script[type=importmap]')
  try {
    const answer = await fetch('/', { cache: 'no-store', signal: AbortSignal.timeout(3000) })
    const page = await answer.text()
    const names = [...own].map((script) => script.getAttribute('src') ?? script.textContent)
    return page.includes('<script type="module"') && names.some((name) => !page.includes(name))
  } catch {
    return false
  }
}
