import { type Observable, of } from 'rxjs'
import { LauncherService } from '../../core/device/launcher'
import { services } from '../../core/services'
import { CmsImage } from '../../core/ui/pictures/CmsImage'
import { SectionHeading } from '../../core/ui/SectionHeading'
import { tapsAbout } from '../../core/ui/screens/tapsAbout'
import { TapArea } from '../../core/ui/TapArea'
import { type CmsNavigationDatabaseModel, CmsNavigationsRepository, inOrder } from '../cms/navigations'
import { defineSection } from '../menu/homeSection'
import styles from './shortcutsSection.module.css'

/** Small pictures in a row, each a way to somewhere. */
export const shortcutsSection = defineSection<CmsNavigationDatabaseModel | null>({
  watch(item): Observable<CmsNavigationDatabaseModel | null> {
    const alias = item?.property('alias')
    return alias ? services.get(CmsNavigationsRepository).watchNavigation(alias) : of(null)
  },
  refresh(item) {
    const alias = item?.property('alias')
    return alias ? [services.get(CmsNavigationsRepository).refreshNavigation(alias, { force: true })] : []
  },
  body({ data: navigation }) {
    const items = inOrder(navigation?.items ?? [])
    if (!items.length) return null
    return (
      <>
        {navigation?.name && <SectionHeading>{navigation.name}</SectionHeading>}
        <ul className={styles.row}>
          {items.map((item) => {
            const link = item.property('link')
            const picture = <CmsImage address={item.property('image')} width={86} height={86} />
            return (
              <li key={`${item.alias} ${item.order}`}>
                {URL.canParse(link) ? (
                  <TapArea
                    name="shortcuts_item_tap"
                    aria-label={item.name ?? ''}
                    onClick={() => services.get(LauncherService).launchUrl(link)}
                    {...tapsAbout('Shortcuts item', link)}
                  >
                    {picture}
                  </TapArea>
                ) : (
                  picture
                )}
              </li>
            )
          })}
        </ul>
      </>
    )
  },
})
