import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { type NativeCall, nativeCalls } from './nativeCalls.ts'
import { nativePlugins } from './nativePlugins.ts'

const native = { android: nativePlugins('android'), ios: nativePlugins('ios') }
const all = [...native.android, ...native.ios]

/** What is called where a plugin has no code for it. Methods that no platform names are the package's own, in JavaScript. */
function missing(calls: readonly NativeCall[]) {
  const has = (plugins: typeof all, { plugin, method }: NativeCall, kinds: readonly ('methods' | 'missing')[]) =>
    plugins.some((one) => one.name === plugin && kinds.some((kind) => one[kind].includes(method)))
  return calls
    .filter((call) => has(all, call, ['methods', 'missing']))
    .flatMap((call) =>
      call.on
        .filter((platform) => !has(native[platform], call, ['methods']))
        .map((platform) => `${call.plugin}.${call.method} on ${platform}`),
    )
}

test('the phones have code for all that the app asks of their plugins', () => {
  const folder = 'src/core/device/shell'
  const files = readdirSync(folder).filter((file) => /(?<!\.test)\.ts$/.test(file))
  expect(missing(files.flatMap((file) => nativeCalls(readFileSync(`${folder}/${file}`, 'utf8'))))).toEqual([])
})

const createChannel = 'LocalNotifications.createChannel'
test.each([
  ['Plugin.createChannel(news)', [`${createChannel} on ios`]],
  ['if (isAndroid()) Plugin.createChannel(news)', []],
  ['if (!isAndroid()) return\n Plugin.createChannel(news)', []],
  ['if (!isAndroid() && news) return\n Plugin.createChannel(news)', [`${createChannel} on ios`]],
  ['const made = isAndroid() ? null : await Plugin.createChannel(news)', [`${createChannel} on ios`]],
  ['performance.record(trace)', ['FirebasePerformance.record on android', 'FirebasePerformance.record on ios']],
])('a call counts where it can happen: %s', (call, expected) => {
  const source = `import { LocalNotifications as Plugin } from '@capacitor/local-notifications'
    const performance = registerPlugin<FirebasePerformancePlugin>('FirebasePerformance')
    async function show(news: Channel) { ${call} }`
  expect(missing(nativeCalls(source))).toEqual(expected)
})
