import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { installFromDebian } from './debian.mjs'

const names = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome.exe']
const elsewhere = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
]

function look() {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return [...names.flatMap((name) => folders.map((folder) => join(folder, name))), ...elsewhere].find(existsSync)
}

/** The browser for the tests: the setting CHROME, else one on this machine, else Debian's package. */
export function findChromium() {
  const set = process.env.CHROME
  if (set && existsSync(set)) return set
  const found = look()
  if (found) return found
  installFromDebian('chromium')
  const installed = look()
  if (installed) return installed
  console.error('Install Chromium or Chrome, or set CHROME to the path of one.')
  process.exit(1)
}
