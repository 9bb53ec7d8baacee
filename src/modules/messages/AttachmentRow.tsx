import { useEffect, useRef, useState } from 'react'
import { formatByteSize } from '../../core/format/numbers'
import { services } from '../../core/services'
import { Card } from '../../core/ui/Card'
import { Icon } from '../../core/ui/pictures/Icon'
import { Ring } from '../../core/ui/Spinner'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { whenNear } from '../../core/ui/whenNear'
import styles from './AttachmentRow.module.css'
import { attachmentKey, VyrMessagesFilesService } from './attachments'
import type { MessageAttachmentModel } from './message'

interface Props {
  messageId: number
  attachment: MessageAttachmentModel
  open: () => void
}

/** A file that came with a message; it is fetched as soon as the member comes near it. */
export function AttachmentRow({ messageId, attachment, open }: Props) {
  const row = useRef<HTMLLIElement>(null)
  const key = attachmentKey(messageId, attachment)
  const [size, setSize] = useState<number | 'coming' | 'failed'>('coming')
  useEffect(() => {
    let end = () => {}
    const stop = whenNear(row.current!, () => {
      const file = services
        .get(VyrMessagesFilesService)
        .watch(key)
        .subscribe({ next: (file) => setSize(file.size), error: () => setSize('failed') })
      end = () => file.unsubscribe()
    })
    return () => {
      stop()
      end()
    }
  }, [key])

  return (
    <li ref={row}>
      <Card
        className={styles.row}
        name="message_file_attachment_tap"
        data-key="message_details_attachment_tap_gesture"
        {...tapsAbout('message_file_attachment', `${messageId};${attachment.id}`)}
        onClick={attachment.name ? open : undefined}
      >
        <Icon name="messages/attachment_icon" />
        <span className={styles.words}>
          <span className={styles.name}>{attachment.name}</span>
          {size === 'coming' ? <Ring size={24} /> : typeof size === 'number' && size > 0 && formatByteSize(size)}
        </span>
      </Card>
    </li>
  )
}
