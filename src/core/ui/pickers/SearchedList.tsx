import type { KeyboardEvent, ReactNode } from 'react'
import { t } from '../../translations/texts'
import type { Field } from '../fields/field'
import { TextField } from '../fields/TextField'
import { Icon } from '../pictures/Icon'
import { Ring } from '../Spinner'
import styles from './SearchedList.module.css'

interface Props {
  query: Field
  searching: boolean
  onKeyDown?: (event: KeyboardEvent<HTMLInputElement>) => void
  children: ReactNode
}

/** In a sheet: what the member types, and under it what has been found. */
export const SearchedList = ({ query, searching, onKeyDown, children }: Props) => (
  <>
    <div className={styles.search}>
      <TextField
        kind="search"
        name="search_field"
        aria-label={t('core.common.search')}
        placeholder={t('core.common.search')}
        field={query}
        prefix={<Icon name="core/search_icon" />}
        suffix={searching && <Ring size={24} />}
        onKeyDown={onKeyDown}
      />
    </div>
    <div className={styles.found}>{children}</div>
  </>
)

export const NothingFound = ({ children }: { children: ReactNode }) => <p className={styles.none}>{children}</p>
