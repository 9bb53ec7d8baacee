import { type ComponentType, useEffect, useState } from 'react'
import { NavigationService, type WayBack } from '../../navigation/navigationService'
import type { Route } from '../../navigation/route'
import { services } from '../../services'
import { VyrAuthorizationService } from '../../session'
import { t } from '../../translations/texts'
import { Spinner } from '../Spinner'
import { ViewKey } from '../viewKey'
import { BottomPanel } from './BottomPanel'
import { FadeSwitch } from './FadeSwitch'
import { Guard } from './Guard'
import { GuestView } from './GuestView'
import { LoadFailed } from './LoadFailed'
import { OutdatedNotice } from './OfflineNotice'
import { PullToRefresh } from './PullToRefresh'
import { useFeedback, usePrivacyScreen } from './phoneHooks'
import { HeadMoved } from './ScreenHead'
import styles from './ScreenView.module.css'
import { DetailSkeleton, FormSkeleton, ListSkeleton } from './Skeletons'
import { StateView } from './StateView'
import type { Screen, ScreenDefinition } from './screen'
import type { VyrScreenModel } from './screenModel'
import type { Close } from './sheet'
import { TopBar } from './TopBar'
import { useActing } from './useActing'
import { useActionError } from './useActionError'
import { useModel } from './useModel'
import { reportTaps, useShown } from './useShown'

interface Props {
  route: Route<never>
  screen: Screen<never, never>
  args?: unknown
  close: Close<never>
  /** Something lies under this page. */
  canGoBack: boolean
  /** Tells whoever handles the way back what to ask first. */
  guard?: (wayBack: WayBack) => void
}

const goBack = () => services.get(NavigationService).back()

type Definition = ScreenDefinition<VyrScreenModel, never, never>

/** What the definition gives for one place of the screen, if it does. */
const part = (View: ComponentType<{ model: VyrScreenModel }> | null | undefined, model: VyrScreenModel) =>
  View && (
    <Guard model={model}>
      <View model={model} />
    </Guard>
  )

/** The frame of every screen: its bar, its states, and the model that lives as long as it. */
export function ScreenView({ screen: { definition }, canGoBack, route, ...rest }: Props) {
  const [isGuest] = useState(() => !definition.public && !services.get(VyrAuthorizationService).isAuthorized)
  return (
    <ViewKey value={route.key}>
      {isGuest ? (
        <GuestPage definition={definition} canGoBack={canGoBack} route={route} />
      ) : (
        <MemberView definition={definition} canGoBack={canGoBack} route={route} {...rest} />
      )}
    </ViewKey>
  )
}

function GuestPage({ definition, canGoBack, route }: Pick<Props, 'canGoBack' | 'route'> & { definition: Definition }) {
  const { title, ...guest } = definition.guest ?? {}
  useShown(route.path)
  return (
    <div className={`${styles.screen} ${styles.list}`} data-key={route.key} {...reportTaps(route.path)}>
      <Bar definition={title ? { ...definition, title } : definition} canGoBack={canGoBack} />
      <div className={styles.guest}>
        <GuestView data-key={`${route.key}_guest_widget`} {...guest} />
      </div>
    </div>
  )
}

function MemberView({
  definition,
  route,
  args,
  close,
  canGoBack,
  guard,
}: Omit<Props, 'screen'> & { definition: Definition }) {
  const model = useModel(() => {
    const made = definition.model(args as never, close)
    guard?.({ mayLeave: () => made.mayLeave(), isDeeper: () => made.isDeeper })
    return made
  })
  useFeedback(definition.feedback)
  useActionError(model)
  usePrivacyScreen(!!definition.wantsPrivacyScreen)
  useShown(route.path, model)
  const [isHeadGone, setHeadGone] = useState(false)
  const busy = useArriving(canGoBack && model.busy) || model.busy

  const ready = !busy && !model.error
  const { panel, head, foot } = definition
  const content = (
    <PullToRefresh refresh={model.canRefresh ? () => model.pull() : undefined}>
      <HeadMoved value={setHeadGone}>
        <Content definition={definition} route={route} model={model} busy={busy} />
      </HeadMoved>
    </PullToRefresh>
  )
  return (
    <>
      <div
        className={`${styles.screen} ${styles[definition.kind ?? ''] ?? ''} ${foot ? styles.footed : ''}`}
        data-key={route.key}
        {...useActing(model)}
        {...reportTaps(route.path, model)}
      >
        {part(head, model)}
        {head === undefined && (definition.kind !== 'detail' || !ready) && (
          <ViewKey
            value={
              definition.keyedBar ? `${route.key}_app_bar${busy ? '_loading' : model.error ? '_error' : ''}` : route.key
            }
          >
            <Bar definition={definition} canGoBack={canGoBack} model={model} ready={ready} isHeadGone={isHeadGone} />
          </ViewKey>
        )}
        {model.step === undefined ? (
          content
        ) : (
          <FadeSwitch fills step={model.step}>
            {content}
          </FadeSwitch>
        )}
        {ready && (panel || model.isOutdated) && (
          <BottomPanel>
            {model.isOutdated && <OutdatedNotice />}
            {part(panel, model)}
          </BottomPanel>
        )}
        {part(foot, model)}
      </div>
      {model.actionInProgress && (
        // What was begun goes on, and its failure is told elsewhere. What was typed into a form would be lost.
        <Spinner back={canGoBack && definition.kind === 'detail' ? goBack : undefined} text={model.actionText} />
      )}
    </>
  )
}

/** True until the page has come to rest, for one that has to load: what is loaded meanwhile would make it stutter. */
function useArriving(moves: boolean) {
  const [arriving, setArriving] = useState(moves)
  useEffect(() => {
    const timer = setTimeout(() => setArriving(false), 250)
    return () => clearTimeout(timer)
  }, [])
  return arriving
}

function Bar({
  definition: { title, scrolled, titleAtOnce, bar, actions, top },
  canGoBack,
  model,
  ready = false,
  isHeadGone = false,
}: {
  definition: Definition
  canGoBack: boolean
  ready?: boolean
  isHeadGone?: boolean
  /** A guest's screen has none. */
  model?: VyrScreenModel
}) {
  const atOnce = typeof titleAtOnce === 'string' ? t(titleAtOnce) : ''
  const known = typeof title === 'string' ? t(title) : model && (ready || titleAtOnce === true) ? title(model) : atOnce
  return (
    <TopBar
      title={known}
      {...(model && ready && isHeadGone && scrolled?.(model))}
      look={bar}
      back={canGoBack ? goBack : undefined}
      actions={model && part(actions, model)}
    >
      {model && part(top, model)}
    </TopBar>
  )
}

const skeletons = { list: ListSkeleton, columns: ListSkeleton, detail: DetailSkeleton, form: FormSkeleton }

interface ContentProps {
  definition: Definition
  route: Route<never>
  model: VyrScreenModel
  busy: boolean
}

function Content({ definition, route, model, busy }: ContentProps) {
  const { body, kind = 'list', loading: Loading = skeletons[kind], empty } = definition
  if (definition.ownStates) return part(body, model)
  if (busy)
    return (
      <div aria-busy="true" inert data-key={`${route.key}_loading_widget`}>
        <Loading />
      </div>
    )
  const end = definition.briefStates ? '' : '_widget'
  if (model.error) return <LoadFailed model={model} of={route} data-key={`${route.key}_error${end}`} />
  const nothing = empty?.(model)
  if (!nothing) return part(body, model)
  return <StateView data-key={`${route.key}_empty${end}`} picture={nothing.picture} message={t(nothing.text)} />
}
