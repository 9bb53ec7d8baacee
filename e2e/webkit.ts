import { type ChildProcess, spawn } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { createInterface } from 'node:readline'
import { setTimeout as pause } from 'node:timers/promises'
import { isCalm } from './phone'

interface Place {
  x: number
  y: number
}

interface Answer {
  answer?: unknown
  error?: string
}

/** In milliseconds: a busy machine takes its time. */
const patience = 60_000

const running = new Set<ChildProcess>()

/** With all its processes, as when the phone's battery is taken out. */
function kill(window: ChildProcess) {
  if (running.delete(window)) process.kill(-window.pid!, 'SIGKILL')
}

export const killWebKit = () => running.forEach(kill)

/** Safari's engine, and a member who taps what he sees; `profile` holds all that outlives it. */
export function openWebKit(profile: string) {
  const window = spawn('gjs', ['-m', 'e2e/webkitWindow.js', profile], {
    detached: true,
    stdio: ['pipe', 'pipe', 'ignore'],
    // Without a graphics card, what stands in for it crashes now and then.
    env: { ...process.env, WEBKIT_SKIA_ENABLE_CPU_RENDERING: '1' },
  })
  running.add(window)

  const waiting = new Map<number, (answer: Answer) => void>()
  createInterface(window.stdout).on('line', (line) => {
    const { id, ...answer } = JSON.parse(line)
    waiting.get(id)?.(answer)
    waiting.delete(id)
  })
  const closed = new Promise<Answer>((resolve) =>
    window.once('exit', () => resolve({ error: 'The window has closed' })),
  )
  window.stdin.on('error', () => undefined)
  let commands = 0
  async function tell(command: string, ...args: unknown[]) {
    const id = ++commands
    const answered = new Promise<Answer>((resolve) => waiting.set(id, resolve))
    window.stdin.write(`${JSON.stringify({ id, command, args })}\n`)
    const { answer, error } = await Promise.race([answered, closed])
    if (error) throw new Error(`${command}: ${error}`)
    return answer
  }

  /** In the page that the member has before him. */
  const run = <A extends unknown[], R>(script: (...args: A) => R, ...args: A) =>
    tell('run', `return (${script})(...${JSON.stringify(args)})`) as Promise<R>
  const text = () => run(visibleText)

  async function until<T>(what: string | RegExp, look: () => Promise<T | false | null | undefined>) {
    for (const end = Date.now() + patience; Date.now() < end; await pause(100)) {
      // Between two pages there is none to ask.
      const found = await look().catch(() => null)
      if (found) return found
    }
    throw new Error(`${what} doesn't come. The phone shows: ${await text().catch(String)}`)
  }

  const look = (name: string | RegExp) =>
    run(find, name instanceof RegExp ? name.source : `^${name.replace(/[^\w\s]/g, '\\$&')}$`)

  async function tap(name: string | RegExp) {
    let last: Place | null = null
    const { x, y } = await until(name, async () => {
      const before = last
      // On a busy machine what moves is seldom drawn, and lies at the same place until then. A page that is left draws no more.
      await Promise.race([run(drawn), pause(1000)])
      last = (await run(isCalm)) ? await look(name) : null
      // Nobody hits what still moves.
      return last && before?.x === last.x && before.y === last.y && last
    })
    await tell('tap', x, y)
  }

  return {
    run,
    until,
    tap,
    open: (address: string) => tell('open', address),
    sees: (words: string) => until(words, async () => (await text()).includes(words)),
    async fill(name: string, value: string) {
      await tap(name)
      await until(name, async () => (await look(name))?.hasFocus)
      await tell('type', value)
    },
    scroll: ({ x, y }: Place) => tell('scroll', x, y),
    /** Where the next choice of a photo finds it. */
    takePhoto: (file: string) => tell('takePhoto', file),
    /** Closes a window, and has the one before him again. */
    close: () => tell('close'),
    /** By the browser's own button. */
    back: () => tell('back'),
    /** To another app, and back. */
    leave: () => tell('leave'),
    comeBack: () => tell('comeBack'),
    /** As iOS does when it needs memory. */
    endDatabase() {
      const children = readFileSync(`/proc/${window.pid}/task/${window.pid}/children`, 'utf8').trim().split(' ')
      const holder = children.find((id) => readFileSync(`/proc/${id}/comm`, 'utf8').startsWith('WebKitNetwork'))
      process.kill(Number(holder), 'SIGKILL')
    },
    kill: () => kill(window),
  }
}

// These run in the page.

// biome-ignore lint/performance/useDomNodeTextContent: what is hidden the member doesn't read.
const visibleText = () => document.body.innerText.replace(/\s+/g, ' ')

const drawn = () =>
  new Promise<null>((resolve) => requestAnimationFrame(() => requestAnimationFrame(() => resolve(null))))

/** The middle of what he can tap there, by the name that a screen reader says. */
function find(pattern: string) {
  const nameOf = (element: Element) => {
    const words =
      element.getAttribute('aria-label') ?? ((element as HTMLInputElement).labels?.[0] ?? element).textContent
    return words.replace(/\s+/g, ' ').trim()
  }
  const element = [...document.querySelectorAll('button, a, input, [role=radio]')]
    .filter((element) => !element.closest('[inert]') && new RegExp(pattern).test(nameOf(element)))
    // What was opened last lies on top.
    .at(-1)
  if (!element) return null
  element.scrollIntoView({ block: 'center', behavior: 'instant' })
  const { x, y, width, height } = element.getBoundingClientRect()
  const middle = { x: x + width / 2, y: y + height / 2, hasFocus: element === document.activeElement }
  const hit = document.elementFromPoint(middle.x, middle.y)
  return hit && (element.contains(hit) || hit.contains(element)) ? middle : null
}
