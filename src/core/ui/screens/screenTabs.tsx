import { type TextKey, t } from '../../translations/texts'
import { type Tab, Tabs } from '../Tabs'

interface Tabbed<T extends string> {
  tab: T
  changed(): void
}

/** The tabs under a screen's bar; its model holds which of them is chosen. */
export const screenTabs =
  <T extends string, M extends Tabbed<T>>(
    label: TextKey,
    names: readonly T[],
    describe: (name: T, model: M) => Omit<Tab<T>, 'name'>,
  ) =>
  ({ model }: { model: M }) => {
    const choose = (tab: T) => {
      model.tab = tab
      model.changed()
    }
    return (
      <Tabs
        label={t(label)}
        tabs={names.map((name) => ({ name, ...describe(name, model) }))}
        chosen={model.tab}
        choose={choose}
      />
    )
  }
