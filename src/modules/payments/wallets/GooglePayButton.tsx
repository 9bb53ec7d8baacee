import { type ReactNode, useEffect, useRef, useState } from 'react'
import { services } from '../../../core/services'
import { useViewKey } from '../../../core/ui/viewKey'
import styles from '../PaymentMethodButton.module.css'
import { GooglePayService } from './googlePayService'

interface Props {
  onClick?: (event: never) => void
  name?: string
  view?: string
  /** Stands in its place until Google's own is there. */
  children: ReactNode
}

/** Google's own button, as Google wants it wherever one pays so. */
export function GooglePayButton({ onClick, name = '', view = name, children }: Props) {
  const place = useRef<HTMLDivElement>(null)
  const click = useRef(onClick)
  click.current = onClick
  const [isThere, setThere] = useState(false)
  const key = useViewKey(view) ?? ''
  useEffect(() => {
    let made: HTMLElement | undefined
    let isGone = false
    services
      .get(GooglePayService)
      .createButton(() => click.current?.(undefined as never))
      .then((element) => {
        if (isGone) return
        made = element
        const button = element.matches('button') ? element : element.querySelector('button')
        // Under these analytics and tests find it.
        button?.setAttribute('name', name)
        button?.setAttribute('data-key', key)
        place.current?.append(element)
        setThere(true)
      })
      .catch(() => undefined)
    return () => {
      isGone = true
      made?.remove()
    }
  }, [name, key])
  return (
    <>
      <div ref={place} className={styles.google} hidden={!isThere} />
      {!isThere && children}
    </>
  )
}
