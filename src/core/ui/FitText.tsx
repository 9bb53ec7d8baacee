import { useLayoutEffect, useRef } from 'react'
import styles from './FitText.module.css'

interface Props {
  children: string
  lines?: number
  /** Smaller it never gets, in pixels; what doesn't fit then ends in dots. */
  min?: number
}

/** A text that gets smaller until it fits into its place. */
export function FitText({ children, lines = 1, min = 12 }: Props) {
  const element = useRef<HTMLSpanElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text needs another size
  useLayoutEffect(() => {
    const text = element.current!
    const shrink = () => {
      text.style.fontSize = ''
      if (fits(text)) return
      let [smallest, largest] = [min, Math.ceil(Number.parseFloat(getComputedStyle(text).fontSize))]
      while (smallest < largest) {
        const middle = Math.ceil((smallest + largest) / 2)
        text.style.fontSize = `${middle}px`
        if (fits(text)) smallest = middle
        else largest = middle - 1
      }
      text.style.fontSize = `${smallest}px`
    }
    shrink()
    // In the next frame, since the place can change its size with the text.
    let frame = 0
    const observer = new ResizeObserver(() => {
      cancelAnimationFrame(frame)
      frame = requestAnimationFrame(shrink)
    })
    observer.observe(text.parentElement!)
    return () => {
      cancelAnimationFrame(frame)
      observer.disconnect()
    }
  }, [children, lines, min])
  return (
    <span ref={element} className={styles.text} style={{ WebkitLineClamp: lines }}>
      {children}
    </span>
  )
}

const fits = (text: HTMLElement) => text.scrollHeight <= text.clientHeight && text.scrollWidth <= text.clientWidth
