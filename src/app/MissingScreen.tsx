import { t } from '../core/translations/texts'
import { StateView } from '../core/ui/screens/StateView'
import { defineScreen } from '../core/ui/screens/screen'
import { VyrScreenModel } from '../core/ui/screens/screenModel'
import { defineSheet } from '../core/ui/screens/sheet'

/** While developing it names what is to be built. */
const NotYet = ({ name }: { name: string }) => (
  <StateView picture="core/update_large" message={t('core.common.not_yet.message')}>
    {import.meta.env.DEV && <code>{name}</code>}
  </StateView>
)

/** Stands for a screen that the app doesn't have yet. */
export const missingScreen = (name: string) =>
  defineScreen<VyrScreenModel, never, never>({
    model: () => new (class extends VyrScreenModel {})(),
    title: 'core.common.not_yet.title',
    public: true,
    body: () => <NotYet name={name} />,
  })

export const missingSheet = (name: string) =>
  defineSheet<never, never>({
    title: () => t('core.common.not_yet.title'),
    closable: true,
    body: () => <NotYet name={name} />,
  })
