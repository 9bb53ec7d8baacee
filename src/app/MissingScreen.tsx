import { defineScreen } from '../core/ui/screen'
import { VyrScreenModel } from '../core/ui/screenModel'
import { defineSheet } from '../core/ui/sheet'

const Name = ({ name }: { name: string }) => <p style={{ padding: 16 }}>{name}</p>

/** Stands for a screen that isn't built yet, and names it. */
export const missingScreen = (name: string) =>
  defineScreen<VyrScreenModel, never, never>({
    model: () => new (class extends VyrScreenModel {})(),
    title: 'core.common.empty',
    public: true,
    body: () => <Name name={name} />,
  })

export const missingSheet = (name: string) => defineSheet<never, never>({ body: () => <Name name={name} /> })
