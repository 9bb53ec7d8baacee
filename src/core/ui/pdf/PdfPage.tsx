import type { PDFDocumentProxy, PDFPageProxy } from 'pdfjs-dist'
import { useEffect, useRef, useState } from 'react'
import { watchSight } from '../watchSight'
import styles from './PdfView.module.css'

/** More would fill the memory of an old phone. */
const longestSide = 4096

/** Its own `getTextContent` fails in Safari, which knows no loop over a stream. */
async function wordsOf(page: PDFPageProxy) {
  const reader = page.streamTextContent().getReader()
  const words: string[] = []
  for (let part = await reader.read(); !part.done; part = await reader.read())
    words.push(...part.value.items.map((item: { str?: string }) => item.str ?? ''))
  return words.join(' ')
}

/** A page is drawn while it is near the screen, as sharp as it is large. */
export function PdfPage({ document, number, zoom }: { document: PDFDocumentProxy; number: number; zoom: number }) {
  const canvas = useRef<HTMLCanvasElement>(null)
  const [near, setNear] = useState(false)
  const [ratio, setRatio] = useState(1 / Math.SQRT2)
  const [words, setWords] = useState('')

  useEffect(() => watchSight(canvas.current!, ({ isIntersecting }) => setNear(isIntersecting), '100%'), [])

  useEffect(() => {
    const paper = canvas.current!
    if (!near) {
      paper.width = 0
      return
    }
    let stop = () => undefined as void
    let gone = false
    const draw = async () => {
      const page = await document.getPage(number)
      const { width, height } = page.getViewport({ scale: 1 })
      if (gone) return
      setRatio(width / height)
      const sharp = (paper.clientWidth * devicePixelRatio) / width
      const viewport = page.getViewport({ scale: Math.min(sharp, longestSide / Math.max(width, height)) })
      // Drawn aside, so that the page doesn't go blank while it gets sharper.
      const sheet = paper.cloneNode() as HTMLCanvasElement
      sheet.width = viewport.width
      sheet.height = viewport.height
      const drawing = page.render({ canvas: sheet, viewport })
      stop = () => drawing.cancel()
      await drawing.promise
      paper.width = sheet.width
      paper.height = sheet.height
      paper.getContext('2d')!.drawImage(sheet, 0, 0)
      const read = await wordsOf(page)
      if (!gone) setWords(read)
    }
    // Once the fingers rest.
    const timer = setTimeout(() => draw().catch(() => undefined), zoom === 1 ? 0 : 200)
    return () => {
      gone = true
      clearTimeout(timer)
      stop()
    }
  }, [document, number, near, zoom])

  return (
    <div className={styles.page} style={{ aspectRatio: ratio }}>
      <canvas ref={canvas} />
      {/* Within a canvas, iPhones read out nothing. */}
      <p className={styles.words}>{words}</p>
    </div>
  )
}
