import type { LogRecord } from './logger'

const green = 32
const yellow = 33
const blue = 34
const red = 31
const looks = {
  fine: { colour: green, write: console.debug },
  info: { colour: blue, write: console.info },
  warning: { colour: yellow, write: console.warn },
  severe: { colour: red, write: console.error },
}

/** Writes to the developers' console, each line in its level's colour. */
export function consoleLogOutput({ level, logger, text, error }: LogRecord) {
  if (level === 'off') return
  const { colour, write } = looks[level]
  const lines = text.split('\n').map((line) => `\u001b[${colour}m${line}\u001b[0m`)
  write(`${logger}: ${lines.join('\n')}`, ...(error === undefined ? [] : [error]))
}
