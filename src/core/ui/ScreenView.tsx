import { useLayoutEffect, useState, useSyncExternalStore } from 'react'
import { t } from '../translations/texts'
import { BackButton } from './BackButton'
import { Button } from './Button'
import { errorText } from './errorText'
import { FailureDialog } from './FailureDialog'
import { PullToRefresh } from './PullToRefresh'
import styles from './ScreenView.module.css'
import { Spinner } from './Spinner'
import { StateView } from './StateView'
import type { Screen, ScreenDefinition } from './screen'
import type { VyrScreenModel } from './screenModel'

interface Props {
  screen: Screen<never>
  args: unknown
  /** Something lies under this page. */
  canGoBack: boolean
}

/** The frame of every screen: its bar, its states, and the model that lives as long as it. */
export function ScreenView({ screen: { definition }, args, canGoBack }: Props) {
  const [model] = useState(() => definition.model(args as never))
  useSyncExternalStore(model.subscribe, model.version)
  useLayoutEffect(() => {
    model.reload()
    return () => model.dispose()
  }, [model])

  const Top = definition.top
  return (
    <div className={`${styles.screen} ${definition.kind === 'form' ? styles.form : ''}`}>
      {definition.kind !== 'detail' || model.busy || model.error ? (
        <header className={styles.bar}>
          <div className={styles.title}>
            {canGoBack && <BackButton />}
            <h1>{t(definition.title)}</h1>
          </div>
          {Top && <Top model={model} />}
        </header>
      ) : null}
      <PullToRefresh refresh={() => model.refresh()}>
        <Content definition={definition} model={model} />
      </PullToRefresh>
      {model.actionInProgress && <Spinner />}
      {model.actionError !== null && (
        <FailureDialog message={errorText(model.actionError)} close={() => model.dismissActionError()} />
      )}
    </div>
  )
}

function Content({
  definition,
  model,
}: {
  definition: ScreenDefinition<VyrScreenModel, never>
  model: VyrScreenModel
}) {
  const { body: Body, loading: Loading, empty } = definition
  if (model.busy) return <div aria-busy="true">{Loading && <Loading />}</div>
  if (model.error)
    return (
      <StateView picture="core/error_large" title={t('core.errors.title')} message={errorText(model.error)}>
        <Button onClick={() => model.reload()}>{t('core.common.try_again')}</Button>
      </StateView>
    )
  const nothing = empty?.(model)
  return nothing ? <StateView picture={nothing.picture} message={t(nothing.text)} /> : <Body model={model} />
}
