import { Component, type ReactNode } from 'react'
import { configure } from '../app/configuration'
import { readSettings } from '../app/settings'
import { browserPhone } from '../core/device/browser/browserPhone'
import { registerPhone } from '../core/device/register'
import { services } from '../core/services'
import { VyrAuthorizationService } from '../core/session'
import { GooglePayService } from '../modules/payments/wallets/googlePayService'
import type { Examples } from './examples'
import styles from './gallery.module.css'

/** Every `*.gallery.tsx` beside a view shows that view in its states. */
const files = import.meta.glob<{ default: Examples }>('../**/*.gallery.tsx', { eager: true })

/** What views expect of the app around them. */
export function prepareGallery() {
  registerPhone(services, browserPhone)
  configure(services, readSettings())
  // Google's own button comes from Google.
  services.lazy<unknown>(GooglePayService, () => ({ createButton: () => new Promise(() => {}) }))
  services.lazy(VyrAuthorizationService, () => ({ isAuthorized: true }) as VyrAuthorizationService)
}

/** `of`: a part of the names of those to show. */
export const Gallery = ({ of = '' }) =>
  Object.entries(files)
    .filter(([file]) => file.toLowerCase().includes(of.toLowerCase()))
    .map(([file, { default: examples }]) =>
      Object.entries(examples).map(([name, example]) => (
        <figure key={file + name} className={styles.example}>
          <figcaption>{name}</figcaption>
          <Example>{example}</Example>
        </figure>
      )),
    )

/** One that breaks leaves the others to be seen. */
class Example extends Component<{ children: ReactNode }> {
  override state: { error?: unknown } = {}
  static getDerivedStateFromError = (error: unknown) => ({ error })
  override render() {
    return this.state.error ? <p data-broken>{String(this.state.error)}</p> : this.props.children
  }
}
