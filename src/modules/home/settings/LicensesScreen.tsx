import { packages } from 'virtual:licenses'
import { ItemList } from '../../../core/ui/lists/ItemList'
import { defineScreen } from '../../../core/ui/screens/screen'
import { VyrScreenModel } from '../../../core/ui/screens/screenModel'
import styles from './LicensesScreen.module.css'

class LicensesScreenModel extends VyrScreenModel {}

/** What the app is made with, and on what terms. */
export const LicensesScreen = defineScreen({
  model: () => new LicensesScreenModel(),
  title: 'core.licenses.title',
  public: true,
  body: () => (
    <div className={styles.list}>
      <ItemList items={packages} id={({ name }) => name} rowHeight={400}>
        {({ name, text }) => (
          <article className={styles.package}>
            <strong>{name}</strong>
            <p>{text}</p>
          </article>
        )}
      </ItemList>
    </div>
  ),
})
