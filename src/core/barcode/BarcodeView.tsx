import { useLayoutEffect, useMemo, useRef, useState } from 'react'
import { quietMoment } from '../files/quietMoment'
import type { VyrBarcodeDisplayType } from '../reference/parameters'
import { useFullBrightness } from '../ui/screens/phoneHooks'
import { useViewKey } from '../ui/viewKey'
import styles from './BarcodeView.module.css'
import { drawBarcode } from './drawBarcode'

// A phone needs four times as long for its first code as for the next: nobody at the till should wait for that one.
quietMoment().then(() => drawBarcode('7046000000000000', 'qr'))

interface Props {
  data: string
  type: VyrBarcodeDisplayType
  /** What it is, for those who can't see it. */
  label: string
  /** Of the code alone; a QR code is as wide, the others are as wide as there is room. */
  height: number
}

/**
 * A code to be scanned from the screen, which is fully bright meanwhile. Black on white in every theme: scanners refuse
 * others, or read another number. Nothing shows when this kind of code can't hold the data.
 */
export function BarcodeView({ data, type, label, height }: Props) {
  const code = useMemo(() => drawBarcode(data, type), [data, type])
  const frame = useRef<HTMLDivElement>(null)
  const [space, setSpace] = useState(0)
  const key = useViewKey('barcode_widget')
  useFullBrightness(!!code)
  useLayoutEffect(() => {
    const element = frame.current
    if (!element) return
    const measure = () => setSpace(element.clientWidth)
    measure()
    // A frame later: the code's new size changes the frame's, which would count as an error.
    const observer = new ResizeObserver(() => requestAnimationFrame(measure))
    observer.observe(element)
    return () => observer.disconnect()
  }, [])

  if (!code) return null
  const wanted = type === 'qr' ? Math.min(space, (height * code.modules) / code.inner) : space
  // Each line a whole number of the screen's points: half a point more or less can make it another digit.
  const exact = (wanted * devicePixelRatio) / code.modules
  const fits = Math.round(exact) * code.modules <= space * devicePixelRatio
  const points = Math.max(1, fits ? Math.round(exact) : Math.floor(exact))
  const width = (points * code.modules) / devicePixelRatio
  return (
    <div ref={frame} data-key={key} className={styles.code}>
      <img src={code.address} alt={label} style={{ width, height: type === 'qr' ? width : height }} />
    </div>
  )
}
