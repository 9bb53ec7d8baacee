import { useEffect, useSyncExternalStore } from 'react'
import { firstIcons } from '../../../../assets/catalogue/firstIcons'
import type { IconName } from '../../../../assets/catalogue/icons'
import first from '../../../../assets/out/icons/first.svg?url'
import others from '../../../../assets/out/icons/others.svg?url'
import { askForIcon, cmsIconAddress, cmsIcons } from './cmsIcons'

export type { IconName }

/** The next screens' icons can't come when the network is missing. */
export const keepIconsAtHand = () =>
  fetch(others)
    .then((icons) => icons.blob())
    .catch(() => undefined)

/**
 * An icon in the colour of its text, or what the editors have put in its place. It says nothing by itself: the control
 * around it has the words.
 */
export function Icon({ name, size = 24 }: { name: IconName; size?: number }) {
  const replacement = useSyncExternalStore(cmsIcons.subscribe, () => cmsIconAddress(name))
  useEffect(() => askForIcon(name), [name])
  if (replacement) {
    // Older web views know it under this name alone.
    const WebkitMask = `url("${replacement}") center / contain no-repeat`
    return (
      <span
        aria-hidden="true"
        style={{
          display: 'inline-block',
          flex: 'none',
          width: size,
          height: size,
          background: 'currentColor',
          WebkitMask,
        }}
      />
    )
  }
  return (
    <svg width={size} height={size} aria-hidden="true" fill="currentColor" style={{ flex: 'none' }}>
      <use href={`${name in firstIcons ? first : others}#${name}`} />
    </svg>
  )
}
