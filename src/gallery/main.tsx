import '../../assets/out/theme.css'
import '../core/ui/base.css'
import { createRoot } from 'react-dom/client'
import { browserPhone } from '../core/device/browserPhone'
import { registerPhone } from '../core/device/register'
import { services } from '../core/services'
import type { Examples } from './examples'
import styles from './gallery.module.css'

/** Every `*.gallery.tsx` beside a view shows that view in its states. Not part of the bundle that ships. */
const files = import.meta.glob<{ default: Examples }>('../**/*.gallery.tsx', { eager: true })

registerPhone(services, browserPhone)
createRoot(document.getElementById('root')!).render(
  Object.entries(files).map(([file, { default: examples }]) =>
    Object.entries(examples).map(([name, example]) => (
      <section key={file + name} className={styles.example}>
        <h2>{name}</h2>
        {example}
      </section>
    )),
  ),
)
