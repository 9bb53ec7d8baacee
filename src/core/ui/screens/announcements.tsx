import { useEffect, useRef, useState } from 'react'
import { Subject } from 'rxjs'

const announced = new Subject<string>()

/** Says to those who can't see it what has changed on the page. */
export const announce = (text: string) => announced.next(text)

/** The same of how something stands, each time that it has changed; at first they read it with the page. */
export function useAnnounced(state: string | null | undefined) {
  const known = useRef(state)
  useEffect(() => {
    if (known.current === state) return
    known.current = state
    if (state) announce(state)
  }, [state])
}

/** Where screen readers hear it: the region has to be there before its text, out of reach of all that is inert. */
export function Announcements() {
  const [said, setSaid] = useState({ count: 0, text: '' })
  useEffect(() => {
    const heard = announced.subscribe((text) => setSaid(({ count }) => ({ count: count + 1, text })))
    return () => heard.unsubscribe()
  }, [])
  // Said once: nobody should come upon it later, on another page.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each has its own time
  useEffect(() => {
    const timer = setTimeout(() => setSaid(({ count }) => ({ count, text: '' })), 5000)
    return () => clearTimeout(timer)
  }, [said.count])
  return (
    <div role="status" className="unseen">
      <span key={said.count}>{said.text}</span>
    </div>
  )
}
