import icons from '../../../assets/out/icons.svg?url'

/** An icon in the colour of its text. It says nothing by itself: the control around it has the words. */
export const Icon = ({ name, size = 24 }: { name: string; size?: number }) => (
  <svg width={size} height={size} aria-hidden="true" fill="currentColor">
    <use href={`${icons}#${name}`} />
  </svg>
)
