import styles from './Tabs.module.css'

interface Props {
  label: string
  tabs: readonly { name: string; text: string }[]
  chosen: string
  choose: (name: string) => void
}

export const Tabs = ({ label, tabs, chosen, choose }: Props) => (
  <div role="tablist" aria-label={label} className={styles.tabs}>
    {tabs.map(({ name, text }) => (
      <button key={name} type="button" role="tab" aria-selected={name === chosen} onClick={() => choose(name)}>
        {text}
      </button>
    ))}
  </div>
)
