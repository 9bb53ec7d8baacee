import { useEffect, useLayoutEffect, useState, useSyncExternalStore } from 'react'
import { NavigationService } from '../navigation/navigationService'
import { services } from '../services'
import { VyrAuthorizationService } from '../session'
import { t } from '../translations/texts'
import { BottomPanel } from './BottomPanel'
import { Button } from './Button'
import { errorText } from './errorText'
import { FailureDialog } from './FailureDialog'
import { GuestView } from './GuestView'
import { PullToRefresh } from './PullToRefresh'
import { useFeedback, usePrivacyScreen } from './phoneHooks'
import styles from './ScreenView.module.css'
import { Spinner } from './Spinner'
import { StateView } from './StateView'
import type { Screen, ScreenDefinition } from './screen'
import type { VyrScreenModel } from './screenModel'
import type { Close } from './sheet'
import { TopBar } from './TopBar'

interface Props {
  screen: Screen<never, never>
  args: unknown
  close: Close<never>
  /** Something lies under this page. */
  canGoBack: boolean
  /** Tells whoever handles the way back what to ask first. */
  guard?: (mayLeave: () => boolean | Promise<boolean>) => void
  /** No other page lies over it. */
  shown?: boolean
}

type Definition = ScreenDefinition<VyrScreenModel, never, never>

/** The frame of every screen: its bar, its states, and the model that lives as long as it. */
export function ScreenView({ screen: { definition }, canGoBack, ...rest }: Props) {
  const [isGuest] = useState(() => !definition.public && !services.get(VyrAuthorizationService).isAuthorized)
  return isGuest ? (
    <div className={styles.screen}>
      <Bar definition={definition} canGoBack={canGoBack} />
      <div className={styles.guest}>
        <GuestView {...definition.guest} />
      </div>
    </div>
  ) : (
    <MemberView definition={definition} canGoBack={canGoBack} {...rest} />
  )
}

function MemberView({
  definition,
  args,
  close,
  canGoBack,
  guard,
  shown = true,
}: Omit<Props, 'screen'> & { definition: Definition }) {
  const [model] = useState(() => definition.model(args as never, close))
  useSyncExternalStore(model.subscribe, model.version)
  useLayoutEffect(() => {
    guard?.(() => model.mayLeave())
    model.reload()
    return () => model.dispose()
  }, [model, guard])
  useFeedback(definition.feedback)
  usePrivacyScreen(!!definition.wantsPrivacyScreen, shown)
  useEffect(() => {
    if (!shown) return
    model.onShown()
    const change = () => (document.hidden ? model.onPausedShown() : model.onResumedShown())
    document.addEventListener('visibilitychange', change)
    return () => {
      document.removeEventListener('visibilitychange', change)
      model.onHidden()
    }
  }, [model, shown])

  const ready = !model.busy && !model.error
  const Panel = definition.panel
  return (
    <div className={`${styles.screen} ${definition.kind === 'form' ? styles.form : ''}`}>
      {(definition.kind !== 'detail' || !ready) && <Bar definition={definition} canGoBack={canGoBack} model={model} />}
      <PullToRefresh refresh={model.canRefresh ? () => model.pull() : undefined}>
        <Content definition={definition} model={model} />
      </PullToRefresh>
      {Panel && ready && (
        <BottomPanel>
          <Panel model={model} />
        </BottomPanel>
      )}
      {model.actionInProgress && <Spinner />}
      {model.actionError !== null && (
        <FailureDialog message={errorText(model.actionError)} close={() => model.dismissActionError()} />
      )}
    </div>
  )
}

function Bar({
  definition: { title, bar, actions: Actions, top: Top },
  canGoBack,
  model,
}: {
  definition: Definition
  canGoBack: boolean
  /** A guest's screen has none. */
  model?: VyrScreenModel
}) {
  return (
    <TopBar
      title={typeof title === 'string' ? t(title) : model && !model.busy && !model.error ? title(model) : ''}
      look={bar}
      back={canGoBack ? () => services.get(NavigationService).back() : undefined}
      actions={Actions && model && <Actions model={model} />}
    >
      {Top && model && <Top model={model} />}
    </TopBar>
  )
}

function Content({ definition, model }: { definition: Definition; model: VyrScreenModel }) {
  const { body: Body, loading: Loading, empty } = definition
  if (model.busy) return <div aria-busy="true">{Loading && <Loading />}</div>
  if (model.error)
    return (
      <StateView picture="core/error_large" title={t('core.errors.title')} message={errorText(model.error)}>
        <Button name="retry_button" onClick={() => model.reload()}>
          {t('core.common.try_again')}
        </Button>
      </StateView>
    )
  const nothing = empty?.(model)
  return nothing ? <StateView picture={nothing.picture} message={t(nothing.text)} /> : <Body model={model} />
}
