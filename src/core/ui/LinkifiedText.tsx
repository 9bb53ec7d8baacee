import { LauncherService } from '../device/launcher'
import { services } from '../services'
import styles from './LinkifiedText.module.css'
import { linkify } from './linkify'

/** A plain text whose addresses, links and phone numbers can be tapped. */
export const LinkifiedText = ({ children }: { children: string }) => (
  <span className={styles.text}>
    {linkify(children).map(({ text, href }, at) => {
      // biome-ignore lint/suspicious/noArrayIndexKey: a piece is its place in the text
      if (!href) return <span key={at}>{text}</span>
      return (
        <a
          // biome-ignore lint/suspicious/noArrayIndexKey: see above
          key={at}
          href={href}
          onClick={(event) => {
            event.preventDefault()
            services.get(LauncherService).launchUrl(href)
          }}
        >
          {text}
        </a>
      )
    })}
  </span>
)
