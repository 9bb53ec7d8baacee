const entry = /<script type="module"[^>]* src="([^"]+)"/

/**
 * Whether another version of the app lies where this one came from: its files may be gone, and nothing but a reload brings
 * the rest. The login page of a hotel's network is none.
 */
export async function isReplaced() {
  const own = document.querySelector('script[type=module][src]')?.getAttribute('src')
  try {
    const page = await fetch('/', { cache: 'no-store', signal: AbortSignal.timeout(3000) })
    const there = entry.exec(await page.text())?.[1]
    return !!own && !!there && own !== there
  } catch {
    return false
  }
}
