import { type ChildProcess, spawn } from 'node:child_process'
import { chromium } from 'playwright'

const running = new Set<ChildProcess>()

/** The browser with all its processes, as when the phone's battery is taken out. */
function kill(browser: ChildProcess) {
  running.delete(browser)
  if (browser.pid) process.kill(-browser.pid, 'SIGKILL')
}

/** A browser that can be killed, which a reload is not; `folder` holds all that outlives it. */
export async function openBrowser(folder: string, flags: readonly string[] = []) {
  const usual = ['--headless', '--no-sandbox', '--remote-debugging-port=0', `--user-data-dir=${folder}`]
  const options = { detached: true, stdio: ['ignore', 'ignore', 'pipe'] } as const
  const browser = spawn(process.env.CHROME!, [...usual, ...flags, 'about:blank'], {
    ...options,
    stdio: [...options.stdio],
  })
  running.add(browser)
  const endpoint = await new Promise<string>((resolve) => {
    let said = ''
    browser.stderr!.on('data', (data) => {
      said += data
      const found = /ws:\/\/\S+/.exec(said)
      if (found) resolve(found[0])
    })
  })
  const connection = await chromium.connectOverCDP(endpoint)
  return { page: await connection.contexts()[0]!.newPage(), kill: () => kill(browser) }
}

export function killAll() {
  for (const browser of running) kill(browser)
}
