import { firstIcons } from '../../../../assets/catalogue/firstIcons'
import type { IconName } from '../../../../assets/catalogue/icons'
import first from '../../../../assets/out/icons/first.svg?url'
import others from '../../../../assets/out/icons/others.svg?url'

export type { IconName }

/** The next screens' icons can't come when the network is missing. */
export const keepIconsAtHand = () =>
  fetch(others)
    .then((icons) => icons.blob())
    .catch(() => undefined)

/** An icon in the colour of its text. It says nothing by itself: the control around it has the words. */
export const Icon = ({ name, size = 24 }: { name: IconName; size?: number }) => (
  <svg width={size} height={size} aria-hidden="true" fill="currentColor">
    <use href={`${name in firstIcons ? first : others}#${name}`} />
  </svg>
)
