import styles from './Logo.module.css'

export const Logo = ({ width = 120 }: { width?: number }) => (
  <svg
    className={styles.logo}
    width={width}
    height={width * 0.3}
    viewBox="0 0 120 36"
    role="img"
    aria-label="Ruvo Extras"
  >
    <text y="26" className={styles.name}>
      Ruv
    </text>
    <path
      fillRule="evenodd"
      d="M53.8 11.2H59.8Q61.4 11.2 61.4 12.8V18.8A7.6 7.6 0 1 1 53.8 11.2ZM53.8 21.9a3.1 3.1 0 1 0 0-6.2 3.1 3.1 0 0 0 0 6.2Z"
    />
    <text x="67" y="26" className={styles.extras}>
      Extras
    </text>
  </svg>
)
