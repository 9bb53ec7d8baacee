import { t } from '../../../core/translations/texts'
import { CmsImage } from '../../../core/ui/pictures/CmsImage'
import { Icon } from '../../../core/ui/pictures/Icon'
import { TapArea } from '../../../core/ui/TapArea'
import styles from './MoreMenuRow.module.css'
import type { MoreMenuEntry } from './moreMenu'
import { entryKinds } from './moreMenuEntries'

interface Props {
  entry: MoreMenuEntry
  /** How many things wait behind it. */
  count?: number
  /** It ends with an arrow. */
  arrow?: boolean
  open: () => void
}

export function MoreMenuRow({ entry: { kind, item, label = entryKinds[kind]!.label }, count = 0, arrow, open }: Props) {
  const { icon, name, about } = entryKinds[kind]!
  const picture = item?.property('image')
  return (
    <TapArea name={name} data-key={name} className={styles.row} onClick={open} {...about?.(item)}>
      {picture ? <CmsImage address={picture} width={24} height={24} /> : <Icon name={icon} />}
      <span>{item?.name || (label && t(label))}</span>
      {count > 0 && <b>{count}</b>}
      {arrow && <Icon name="core/arrow_right_small" size={16} />}
    </TapArea>
  )
}
