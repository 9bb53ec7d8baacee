import { type PointerEvent, type ReactNode, useEffect, useRef } from 'react'
import { pictureAddress } from '../../core/ui/pictures/Picture'
import { useViewKey } from '../../core/ui/viewKey'
import styles from './ScratchCard.module.css'
import { type Point, ScratchedShare } from './scratchedShare'

interface Props {
  /** What lies under the layer. */
  children: ReactNode
  /** The layer goes by itself. */
  uncovered: boolean
  /** So much has been scratched off that the rest says nothing new. */
  onScratched: () => void
  onUncovered: () => void
}

const brush = 30
const enough = 0.9

/** A picture under a layer that the finger scratches away. */
export function ScratchCard({ children, uncovered, onScratched, onUncovered }: Props) {
  const layer = useRef<HTMLCanvasElement>(null)
  const share = useRef<ScratchedShare>(null)
  const last = useRef<Point>(null)
  const told = useRef(false)
  const events = useRef({ onScratched, onUncovered })
  events.current = { onScratched, onUncovered }

  useEffect(() => {
    const canvas = layer.current!
    const cover = new Image()
    const draw = () => {
      const { clientWidth: width, clientHeight: height } = canvas
      canvas.width = width * devicePixelRatio
      canvas.height = height * devicePixelRatio
      share.current = new ScratchedShare(width, height)
      const pen = canvas.getContext('2d')!
      pen.scale(devicePixelRatio, devicePixelRatio)
      // Nothing shines through, even while the picture is on its way.
      pen.fillStyle = '#DFE8F5'
      pen.fillRect(0, 0, width, height)
      const side = Math.max(width, height)
      if (cover.complete && cover.naturalWidth)
        pen.drawImage(cover, (width - side) / 2, (height - side) / 2, side, side)
      pen.globalCompositeOperation = 'destination-out'
      pen.lineCap = 'round'
      pen.lineWidth = brush
    }
    // A picture that comes late covers nothing that is off already.
    cover.onload = () => share.current?.isUntouched && draw()
    cover.src = pictureAddress('lotteries/scratch_card_foreground')
    const observer = new ResizeObserver(draw)
    observer.observe(canvas)
    return () => {
      observer.disconnect()
      cover.onload = null
    }
  }, [])

  useEffect(() => {
    if (!uncovered) return
    const fading = layer.current!.animate({ opacity: [1, 0] }, { duration: 2000, fill: 'forwards' })
    fading.onfinish = () => events.current.onUncovered()
    return () => fading.cancel()
  }, [uncovered])

  const scratch = ({ nativeEvent: { offsetX: x, offsetY: y }, buttons }: PointerEvent) => {
    if (!buttons || uncovered || !share.current) return
    const from = last.current ?? { x, y }
    last.current = { x, y }
    const pen = layer.current!.getContext('2d')!
    pen.beginPath()
    pen.moveTo(from.x, from.y)
    pen.lineTo(x, y)
    pen.stroke()
    if (share.current.scratch(from, { x, y }, brush / 2) < enough || told.current) return
    told.current = true
    onScratched()
  }
  const lift = () => {
    last.current = null
  }
  return (
    <div className={styles.card} data-key={useViewKey('scratch_widget')}>
      {children}
      <canvas
        ref={layer}
        onPointerDown={scratch}
        onPointerMove={scratch}
        onPointerUp={lift}
        onPointerCancel={lift}
        onPointerLeave={lift}
      />
    </div>
  )
}
