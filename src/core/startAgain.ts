const files = /\/assets\/[\w.-]+\.(?:js|css)/g
/** The names of all files, which come when they are needed. */
const map = /<script type="importmap">.*?<\/script>/s
const entry = 'StartsAgain'

/**
 * A file that the app can't start without hasn't come: the network was gone for a moment, or another version lies there
 * by now. Asks for all of them past the browser's cache, which may hold a wrong answer, and loads the page anew.
 */
export async function startAgain() {
  const tries = Number(sessionStorage.getItem(entry)) + 1
  sessionStorage.setItem(entry, String(tries))
  // What will never start isn't to be loaded every second.
  const wait = 1000 * 2 ** Math.min(tries, 6)
  do await new Promise((resolve) => setTimeout(resolve, wait))
  while (!(await haveCome().catch(() => false)))
  location.reload()
}

export const hasStarted = () => sessionStorage.removeItem(entry)

async function haveCome() {
  const page = await fetch('/', { cache: 'reload' })
  const named = new Set((await page.text()).replace(map, '').match(files))
  const answers = await Promise.all([...named].map((file) => fetch(file, { cache: 'reload' })))
  return named.size > 0 && answers.every((one) => one.ok && !one.headers.get('Content-Type')?.startsWith('text/html'))
}
