import { type InputHTMLAttributes, useId } from 'react'
import styles from './TextField.module.css'

interface Props extends Omit<InputHTMLAttributes<HTMLInputElement>, 'onChange'> {
  label: string
  onChange: (value: string) => void
}

export function TextField({ label, onChange, ...input }: Props) {
  const id = useId()
  return (
    <div className={styles.field}>
      <label htmlFor={id}>{label}</label>
      <input id={id} onChange={({ target }) => onChange(target.value)} {...input} />
    </div>
  )
}
