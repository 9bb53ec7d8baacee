/** Not the names that the page gives to some of them, which stand before a colon. */
const files = /\/assets\/[\w.-]+\.(?:js|css)(?!":)/g
const mark = 'StartedAgain'

/**
 * A file that the app can't start without hasn't come: the network was gone for a moment, or another version lies there
 * by now. Asks for all of them past the browser's cache, which may hold a wrong answer, and loads the page anew. Once:
 * where that doesn't help, the member reads it in the page itself.
 */
export async function startAgain() {
  if (sessionStorage.getItem(mark)) return
  for (let wait = 1000; !(await haveCome().catch(() => false)); wait = Math.min(2 * wait, 60_000))
    await new Promise((resolve) => setTimeout(resolve, wait))
  sessionStorage.setItem(mark, 'true')
  location.reload()
}

export const hasStarted = () => sessionStorage.removeItem(mark)

async function haveCome() {
  const page = await fetch('/', { cache: 'reload' })
  const named = new Set((await page.text()).match(files))
  const answers = await Promise.all([...named].map((file) => fetch(file, { cache: 'reload' })))
  return named.size > 0 && answers.every((one) => one.ok && !one.headers.get('Content-Type')?.startsWith('text/html'))
}
