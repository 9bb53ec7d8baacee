import type { ButtonHTMLAttributes } from 'react'
import styles from './Button.module.css'

interface Props extends ButtonHTMLAttributes<HTMLButtonElement> {
  look?: 'filled' | 'outlined' | 'done'
}

export const Button = ({ look = 'filled', className = '', type = 'button', ...rest }: Props) => (
  <button type={type} className={`${styles.button} ${styles[look]} ${className}`} {...rest} />
)
