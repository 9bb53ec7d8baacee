/** Not the names that the page gives to some of them, which stand before a colon. */
const files = /\/assets\/[\w.-]+\.(?:js|css)(?!":)/g
const mark = 'StartedAgain'

declare global {
  /** The page's first script and the next one each notice what hasn't come. */
  var startingAgain: Promise<void> | undefined
}

/**
 * A file that the app can't start without hasn't come: the network was gone for a moment, or another version lies there
 * by now. Asks for all of them past the browser's cache, which may hold a wrong answer, and loads the page anew. Once:
 * where that doesn't help, the member reads it in the page itself.
 */
export function startAgain() {
  globalThis.startingAgain ??= whenAllHaveCome()
}

async function whenAllHaveCome() {
  if (sessionStorage.getItem(mark)) return
  const come = new Set<string>()
  for (let wait = 1000; !(await haveCome(come).catch(() => false)); wait = Math.min(2 * wait, 60_000))
    await new Promise((resolve) => setTimeout(resolve, wait))
  sessionStorage.setItem(mark, 'true')
  location.reload()
}

export const hasStarted = () => sessionStorage.removeItem(mark)

/** `come`: they needn't come twice. */
async function haveCome(come: Set<string>) {
  const page = await fetch('/', { cache: 'reload' })
  const named = [...new Set((await page.text()).match(files))]
  const fetchFile = async (file: string) => {
    const answer = await fetch(file, { cache: 'reload' })
    // To its end: only then does the browser keep it.
    await answer.blob()
    if (answer.ok && !answer.headers.get('Content-Type')?.startsWith('text/html')) come.add(file)
  }
  await Promise.allSettled(named.filter((file) => !come.has(file)).map(fetchFile))
  return named.length > 0 && named.every((file) => come.has(file))
}
