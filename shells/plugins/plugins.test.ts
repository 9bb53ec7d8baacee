import { spawnSync } from 'node:child_process'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import shell from '../../src/core/device/shell/shell.json' with { type: 'json' }
import { htmlToPlainText } from '../../src/modules/notifications/htmlToPlainText.ts'
import { nativePlugins } from '../nativePlugins.ts'

test.each(['android', 'ios'] as const)('on %s our plugins answer all that the app asks them', (platform) => {
  const own = nativePlugins(platform).filter(({ name }) => name.startsWith('com.quorvan.'))
  expect(Object.fromEntries(own.map(({ name, methods }) => [name, methods]))).toEqual(shell.ownPlugins)
})

const hasJava = !spawnSync('javac', ['-version']).error

test.runIf(hasJava)(
  'an old message reads the same whether the app is open or ended',
  () => {
    const texts = [
      'Caf%C3%A9+au+lait',
      '<ul>\r\n<li>Hallo&nbsp;<b>Welt</b></li>\n</ul>',
      'Heute\r\n20% Rabatt',
      ' 5 %25<br />auf alles & mehr; Tanken <br>',
    ]
    const folder = mkdtempSync(join(tmpdir(), 'ruvo-'))
    const run = `package de.ruvo.extras.plugins;
    class Run { public static void main(String[] texts) { for (String text : texts) System.out.print(PlainText.of(text) + "|"); } }`
    writeFileSync(join(folder, 'Run.java'), run)
    const source = 'shells/plugins/android/src/main/java/de/ruvo/extras/plugins/PlainText.java'
    spawnSync('javac', ['-d', folder, source, join(folder, 'Run.java')])
    const options = ['-Dfile.encoding=UTF-8', '-Dstdout.encoding=UTF-8', '-cp', folder]
    const { stdout } = spawnSync('java', [...options, 'de.ruvo.extras.plugins.Run', ...texts], { encoding: 'utf8' })
    rmSync(folder, { recursive: true })
    expect(stdout.split('|').slice(0, -1)).toEqual(texts.map(htmlToPlainText))
  },
  60_000,
)
