import { t } from '../../translations/texts'
import { IconButton } from '../IconButton'
import { useViewKey } from '../viewKey'
import styles from './ValueStepper.module.css'

interface Props {
  value: number
  min: number
  max: number
  onChange: (value: number) => void
  /** What it counts, where others stand beside it. */
  label?: string | null
  /** Analytics count the taps under it, with "_minus" or "_plus" behind. */
  name: string
}

export const ValueStepper = ({ value, min, max, label, onChange, name }: Props) => (
  // biome-ignore lint/a11y/useSemanticElements: a fieldset is for fields
  <div role="group" aria-label={label ?? undefined} className={styles.stepper} data-key={useViewKey(name)}>
    <IconButton
      icon="core/stepper_minus"
      label={t('core.common.decrease')}
      name={`${name}_minus`}
      // A disabled one would lose the focus.
      aria-disabled={value <= min}
      onClick={() => value > min && onChange(value - 1)}
    />
    <output>{value}</output>
    <IconButton
      icon="core/stepper_plus"
      label={t('core.common.increase')}
      name={`${name}_plus`}
      aria-disabled={value >= max}
      onClick={() => value < max && onChange(value + 1)}
    />
  </div>
)
