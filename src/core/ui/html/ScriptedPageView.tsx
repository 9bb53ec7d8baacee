import { useEffect, useRef, useState } from 'react'
import { LauncherService } from '../../device/launcher'
import { services } from '../../services'

interface Props {
  title: string
  html?: string
  /** Runs in the page. It sends texts to the app with `tokenization.postMessage(text)`, for a channel of that name. */
  script: string
  channels: Readonly<Record<string, (text: string) => void>>
}

interface Message {
  ready?: boolean
  channel?: string
  text?: string
  link?: string
  height?: number
}

/**
 * A page of ours that must run a partner's script. It has no part in the app: neither its data nor its address. It is as
 * high as its content, and its links open outside. The app's own policy lets no such script run in a page written here, so
 * it is a file of its own.
 */
export function ScriptedPageView({ title, html = '', script, channels }: Props) {
  const frame = useRef<HTMLIFrameElement>(null)
  const heard = useRef(channels)
  heard.current = channels
  const [height, setHeight] = useState<number>()
  const names = Object.keys(channels).join()
  const content = useRef({ html, scripts: [''] })
  content.current = { html, scripts: [`(${connect})(${JSON.stringify(names)})`, script] }

  useEffect(() => {
    const hear = ({ source, data }: MessageEvent<Message>) => {
      if (source !== frame.current?.contentWindow || Object(data) !== data) return
      if (data.ready) frame.current!.contentWindow!.postMessage(content.current, '*')
      if (typeof data.height === 'number') setHeight(data.height)
      if (typeof data.link === 'string') services.get(LauncherService).launchUrl(data.link)
      const { channel, text } = data
      if (typeof channel === 'string' && Object.hasOwn(heard.current, channel)) heard.current[channel]!(String(text))
    }
    addEventListener('message', hear)
    return () => removeEventListener('message', hear)
  }, [])

  return (
    <iframe
      ref={frame}
      title={title}
      src="/scripted.html"
      sandbox="allow-scripts allow-forms"
      style={{ display: 'block', width: '100%', height, border: 0 }}
    />
  )
}

/** Runs in the page, as text: it can use nothing from outside itself. */
function connect(names: string) {
  const send = (message: object) => parent.postMessage(message, '*')
  for (const channel of names.split(','))
    Object.assign(window, { [channel]: { postMessage: (text: unknown) => send({ channel, text: String(text) }) } })
  addEventListener('click', (event) => {
    const link = (event.target as Element).closest('a')?.href
    if (!link) return
    event.preventDefault()
    send({ link })
  })
  new ResizeObserver(() => send({ height: document.documentElement.offsetHeight })).observe(document.documentElement)
}
