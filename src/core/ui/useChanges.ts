import { useSyncExternalStore } from 'react'
import type { Changing } from '../changing'

const none = () => () => {}
const never = () => 0

/** Draws the view anew each time that this has changed. */
export const useChanges = (of: Pick<Changing, 'subscribe' | 'version'> | null | undefined) =>
  void useSyncExternalStore(of?.subscribe ?? none, of?.version ?? never)
