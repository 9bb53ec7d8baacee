import styles from './Button.module.css'
import { Icon, type IconName } from './pictures/Icon'
import { TapArea, type TapAreaProps } from './TapArea'

/** The theme's button styles by what they are for. */
const themed = {
  filled: 'buttonStyle1',
  outlined: 'buttonStyle2',
  /** A plain word, as in "Alle anzeigen". */
  text: 'buttonStyle4',
  /** Outlined in the colour of the text: the way in through another provider. */
  provider: 'clientButtonStyle4',
  /** Outlined in green: this has been done. */
  done: '',
}

interface Props extends TapAreaProps {
  look?: keyof typeof themed
  icon?: IconName
  /** As wide as its words and less high, such as in a card. */
  small?: boolean
  /** Something runs: a ring takes the place of the words. */
  busy?: boolean
  /** Something is missing before it leads on: it looks so, and a tap shows what. */
  incomplete?: boolean
}

export const Button = ({
  look = 'filled',
  icon,
  small,
  busy,
  incomplete,
  className = '',
  disabled,
  children,
  ...rest
}: Props) => (
  <TapArea
    className={`${styles.button} ${styles[look] ?? ''} ${themed[look]} ${small ? styles.small : ''} ${className}`}
    disabled={disabled || busy}
    data-busy={busy}
    data-incomplete={incomplete || undefined}
    {...rest}
  >
    {icon && <Icon name={icon} size={20} />}
    {children}
  </TapArea>
)
