import { type ReactNode, useEffect, useState } from 'react'
import { logger } from '../../device/logger'

interface Props {
  /** The picture as base64 text, such as a member's own. */
  base64: string | null
  /** Stands in its place when there is none or it can't be shown. */
  placeholder: ReactNode
  className?: string
}

const log = logger('MemoryImage')
/** 2 MiB of picture. */
const mostCharacters = 2_796_204

export function MemoryImage({ base64, placeholder, className }: Props) {
  const [invalid, setInvalid] = useState<string | null>(null)
  const tooLong = !!base64 && base64.length > mostCharacters
  useEffect(() => {
    if (tooLong) log.warning(`Memory image rejected: longer than ${mostCharacters} characters`)
  }, [tooLong])
  if (!base64 || tooLong || invalid === base64) return placeholder
  const fail = () => {
    log.warning('Memory image is not valid base64')
    setInvalid(base64)
  }
  return <img src={`data:image/*;base64,${base64}`} alt="" className={className} onError={fail} />
}
