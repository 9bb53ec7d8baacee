import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import shell from '../../src/core/device/shell.json' with { type: 'json' }

const systems = [
  { folder: 'android', channel: /@CapacitorPlugin\(name = "(.+)"/, method: /@PluginMethod\s+public void (\w+)/g },
  { folder: 'ios', channel: /jsName = "(.+)"/, method: /CAPPluginMethod\(name: "(\w+)"/g },
]

test.each(systems)('on $folder our plugins answer all that the app asks them', ({ folder, channel, method }) => {
  const files = readdirSync(`shells/plugins/${folder}`, { recursive: true, encoding: 'utf8' })
  const sources = files
    .filter((file) => /\.(java|swift)$/.test(file))
    .map((file) => readFileSync(`shells/plugins/${folder}/${file}`, 'utf8'))
  const answered = sources.flatMap((text) => {
    const name = channel.exec(text)?.[1]
    return name ? [[name, [...text.matchAll(method)].map(([, found]) => found)]] : []
  })
  expect(Object.fromEntries(answered)).toEqual(shell.ownPlugins)
})
