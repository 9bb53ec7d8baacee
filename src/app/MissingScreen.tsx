import { defineScreen } from '../core/ui/screen'
import { VyrScreenModel } from '../core/ui/screenModel'

/** Stands for a screen that isn't built yet, and names it. */
export const missingScreen = (name: string) =>
  defineScreen({
    model: () => new (class extends VyrScreenModel {})(),
    title: 'core.common.empty',
    public: true,
    body: () => <p style={{ padding: 16 }}>{name}</p>,
  })
