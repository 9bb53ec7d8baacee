import type { ComponentProps, ReactNode } from 'react'
import { type TextKey, t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen, type ScreenDefinition } from '../../core/ui/screens/screen'
import type { VyrScreenModel } from '../../core/ui/screens/screenModel'

interface Outcome<M extends VyrScreenModel, A>
  extends Pick<ScreenDefinition<M, A>, 'model' | 'feedback' | 'public' | 'guest'> {
  picture: ComponentProps<typeof StateView>['picture']
  title: TextKey
  message: TextKey | ((model: M) => TextKey)
  action: TextKey
  /** Under this name analytics count its taps. */
  name?: string
  onAction: (model: M) => unknown
  /** What else can be done. */
  more?: (model: M) => ReactNode
}

/** Tells how a mail has gone, and what comes next. */
export const outcomeScreen = <M extends VyrScreenModel, A = void>({
  picture,
  title,
  message,
  action,
  name = 'login_button',
  onAction,
  more,
  ...screen
}: Outcome<M, A>) =>
  defineScreen<M, A>({
    title: () => '',
    public: true,
    kind: 'form',
    bar: 'close',
    body: ({ model }) => (
      <StateView
        picture={picture}
        title={t(title)}
        message={t(typeof message === 'string' ? message : message(model))}
      />
    ),
    panel: ({ model }) => (
      <>
        {more?.(model)}
        <Button name={name} view="login_button" onClick={() => onAction(model)}>
          {t(action)}
        </Button>
      </>
    ),
    ...screen,
  })
