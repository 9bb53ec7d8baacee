import { drawNativeFiles } from '../assets/native.ts'
import type { Settings } from '../src/app/settings.ts'
import { completeAndroid } from './android.ts'
import { readApp } from './app.ts'
import { findFaults } from './check.ts'
import { write } from './edit.ts'
import { firebaseFiles } from './firebase.ts'
import { completeIos } from './ios.ts'

export { settingFaults } from './app.ts'

/** Puts into both projects, as Capacitor has just made them, what belongs to this app. Answers what is missing still. */
export function complete(settings: Settings, deployment: string) {
  const app = readApp(settings)
  for (const [file, content] of drawNativeFiles()) write(file, content)
  for (const [file, content] of firebaseFiles(app.id, deployment)) write(file, content)
  completeAndroid(app)
  completeIos(app)
  return findFaults(app)
}
