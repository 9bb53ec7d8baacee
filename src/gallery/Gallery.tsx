import { browserPhone } from '../core/device/browserPhone'
import { registerPhone } from '../core/device/register'
import { services } from '../core/services'
import type { Examples } from './examples'
import styles from './gallery.module.css'

/** Every `*.gallery.tsx` beside a view shows that view in its states. */
const files = import.meta.glob<{ default: Examples }>('../**/*.gallery.tsx', { eager: true })

registerPhone(services, browserPhone)

/** `of`: a part of the names of those to show. */
export const Gallery = ({ of = '' }) =>
  Object.entries(files)
    .filter(([file]) => file.toLowerCase().includes(of.toLowerCase()))
    .map(([file, { default: examples }]) =>
      Object.entries(examples).map(([name, example]) => (
        <figure key={file + name} className={styles.example}>
          <figcaption>{name}</figcaption>
          {example}
        </figure>
      )),
    )
