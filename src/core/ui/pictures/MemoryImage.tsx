import { type ReactNode, useEffect, useState } from 'react'
import { decodeMemoryImage } from '../../files/checkImage'

interface Props {
  /** The picture as base64 text, such as a member's own. */
  base64: string | null
  /** Stands in its place when there is none or it can't be shown. */
  placeholder: ReactNode
}

export function MemoryImage({ base64, placeholder }: Props) {
  const [address, setAddress] = useState<string | null>(null)
  useEffect(() => {
    let made: string | undefined
    let gone = false
    decodeMemoryImage(base64).then((picture) => {
      if (gone || !picture) return
      made = URL.createObjectURL(picture)
      setAddress(made)
    })
    return () => {
      gone = true
      setAddress(null)
      if (made) URL.revokeObjectURL(made)
    }
  }, [base64])
  return address ? <img src={address} alt="" onError={() => setAddress(null)} /> : placeholder
}
