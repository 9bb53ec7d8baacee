import { type ReactNode, useId, useLayoutEffect, useRef, useState } from 'react'
import type { AnalyticsItem } from '../../analytics'
import type { WayBack } from '../../navigation/navigationService'
import type { Sheet } from '../../navigation/route'
import { lookup, type TextKey, t } from '../../translations/texts'
import { CloseButton } from '../CloseButton'
import { FormView } from '../fields/FormView'
import type { Form } from '../fields/form'
import { Picture } from '../pictures/Picture'
import { Spinner } from '../Spinner'
import { TapArea } from '../TapArea'
import { useChanges } from '../useChanges'
import { ViewKey } from '../viewKey'
import { BottomPanel } from './BottomPanel'
import { Guard } from './Guard'
import { LoadFailed } from './LoadFailed'
import { OutdatedNotice } from './OfflineNotice'
import { PullToRefresh } from './PullToRefresh'
import { useFeedback, usePrivacyScreen } from './phoneHooks'
import styles from './SheetView.module.css'
import type { VyrScreenModel } from './screenModel'
import type { Close, Done, SheetDefinition } from './sheet'
import { useActing } from './useActing'
import { useActionError } from './useActionError'
import { useDrawing } from './useDrawing'
import { useGentleArrival } from './useGentleArrival'
import { useModel } from './useModel'
import { latestItem, reportTaps, useShown } from './useShown'

interface Props {
  kind: Sheet<never, unknown>
  sheet: SheetDefinition<VyrScreenModel | undefined, never, never>
  args: unknown
  close: Close<never>
  /** Tells whoever handles the way back what to ask first. */
  guard?: (wayBack: WayBack) => void
  /** Tells whether it stands low: then the member can use what lies under it. */
  stand?: (isLow: boolean) => void
}

/** Nobody would hear how the action ends whose sheet has gone. */
const mayLeave = (model: VyrScreenModel) => !model.actionInProgress && model.mayLeave()

type Sourced = { source?: AnalyticsItem } | undefined

/** The frame of every sheet and dialog, and the model that lives as long as it. */
export function SheetView({ kind, sheet, args, close, guard, stand }: Props) {
  const {
    model: make,
    title,
    label,
    picture,
    centred = !!picture || kind.dialog,
    closable,
    action: Action,
    done,
    doneLabel,
    form: formOf,
    clear,
    settled,
    loading: Loading,
    body: Body,
    panel: Panel,
  } = sheet
  const model = useModel(() => {
    const made = make?.(args as never, close)
    if (made) guard?.({ mayLeave: () => mayLeave(made), settled: () => settled?.(made) })
    return made
  })
  const [source] = useState(() => (sheet.ofOpener ? ((args as Sourced)?.source ?? latestItem()) : undefined))
  useFeedback(sheet.feedback)
  usePrivacyScreen(!!sheet.wantsPrivacyScreen)
  useActionError(model)
  useShown(kind.path, model, source)

  const end = async (answer?: never) => {
    const may = !model || (await mayLeave(model))
    if (may) close(answer)
    return may
  }
  const cancel = () => end()
  const leave = () => end(settled?.(model))
  const panel = useRef<HTMLDivElement>(null)
  // What has gone wrong, and the way on, needs its room.
  const canStandLow = !!sheet.standsLow?.(args as never) && !model?.error
  const [isDrawnUp, drawUp] = useState(false)
  const isLow = canStandLow && !isDrawnUp
  useLayoutEffect(() => {
    stand?.(isLow)
    // What lies under it can't keep the focus any more.
    if (!isLow && !panel.current!.contains(document.activeElement)) panel.current!.focus({ preventScroll: true })
  }, [stand, isLow])
  // Pulled down, it either closes or fetches anew.
  const draggable = kind.draggable && !model?.canRefresh
  useDrawing(panel, draggable ? { close: leave, isLow, drawUp: canStandLow ? drawUp : undefined } : undefined)
  const content = useRef<HTMLDivElement>(null)
  useGentleArrival(content, !!model?.busy)

  const headingId = useId()
  const text = title?.(args as never, model)
  // Without a title the first words that it has to say name it.
  useLayoutEffect(() => {
    const words = text ? undefined : label ? t(label) : panel.current!.querySelector('h1, h2, h3, p')?.textContent
    if (words) panel.current!.setAttribute('aria-label', words)
    else panel.current!.removeAttribute('aria-label')
  })
  const form = formOf?.(model)
  useChanges(form)
  const hasCome = !model?.busy && !model?.error
  const isForm = !!form || !!done || !!clear
  const hasBar = isForm || closable
  const state = model?.busy ? '_loading' : model?.error ? '_error' : ''
  const heading = text && <h2 id={headingId}>{text}</h2>
  const guarded = (view: ReactNode) => (model ? <Guard model={model}>{view}</Guard> : view)
  const given = { model, args: args as never, close }
  const body = guarded(<Body {...given} />)
  return (
    <ViewKey value={kind.key}>
      <div
        className={`${styles.place} ${kind.dialog ? styles.middle : ''} ${isLow ? styles.low : ''}`}
        data-key={kind.key}
        {...reportTaps(kind.path, model, source)}
      >
        {/* biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: Escape and the way back do the same */}
        <div className={styles.veil} onClick={() => kind.dismissible && leave()} />
        <div
          ref={panel}
          role="dialog"
          data-key={kind.dialog ? 'dialog_view' : undefined}
          aria-modal={!isLow}
          aria-labelledby={text ? headingId : undefined}
          tabIndex={-1}
          className={`${styles.panel} ${centred ? styles.centred : ''}`}
          onKeyDown={({ key }) => key === 'Escape' && leave()}
        >
          <div className={styles.inside} {...useActing(model)}>
            {canStandLow ? (
              <button
                type="button"
                className={styles.handle}
                aria-label={t(isLow ? 'core.common.see_more' : 'core.common.see_less')}
                onClick={() => drawUp(isLow)}
              />
            ) : (
              draggable && <div className={styles.handle} />
            )}
            {closable && (
              <header className={styles.closable}>
                {Action && hasCome && guarded(<Action model={model} />)}
                {heading}
                <ViewKey value={sheet.keyedBar ? `${kind.key}_app_bar` : kind.key}>
                  <CloseButton
                    round
                    close={leave}
                    {...(closable === 'twice' && { 'data-key': `${kind.key}_close_button_app_bar` })}
                  />
                </ViewKey>
              </header>
            )}
            {isForm && (
              <ViewKey value={sheet.keyedBar ? `${kind.key}_app_bar${state}` : kind.key}>
                <FormBar
                  sheet={sheet}
                  heading={heading}
                  cancel={cancel}
                  clear={clear?.(model, args as never, close)}
                  // What hasn't come can't be sent.
                  done={
                    form
                      ? hasCome && sending(form, typeof doneLabel === 'function' ? doneLabel(model) : doneLabel)
                      : done?.(model, close)
                  }
                />
              </ViewKey>
            )}
            <PullToRefresh refresh={model?.canRefresh ? () => model.pull() : undefined}>
              <div ref={content} className={hasBar ? styles.below : styles.content}>
                {typeof picture === 'string' ? <Picture name={picture} data-key={`${kind.key}_image`} /> : picture}
                {text && !hasBar && (
                  <h2 id={headingId} data-key={`${kind.key}_title`}>
                    {text}
                  </h2>
                )}
                {model?.busy ? (
                  <div aria-busy="true" inert>
                    {Loading && <Loading />}
                  </div>
                ) : model?.error ? (
                  <LoadFailed model={model} of={kind} retryKey={sheet.retryView && `${kind.key}_${sheet.retryView}`} />
                ) : (
                  (form && (
                    <FormView form={form} opensChoices={false}>
                      {body}
                    </FormView>
                  )) ||
                  body
                )}
              </div>
            </PullToRefresh>
            {(Panel || model?.isOutdated) && hasCome && (
              <BottomPanel>
                {model?.isOutdated && <OutdatedNotice />}
                {Panel && guarded(<Panel {...given} />)}
              </BottomPanel>
            )}
          </div>
          {model?.actionInProgress && <Spinner />}
        </div>
      </div>
    </ViewKey>
  )
}

const sending = (form: Form, label: TextKey | undefined): Done => ({
  enabled: true,
  incomplete: !form.valid(),
  run: form.submit,
  label: label && t(label),
})

interface FormBarProps {
  sheet: Pick<Props['sheet'], 'texts' | 'doneName' | 'doneView'>
  heading: ReactNode
  cancel: () => void
  clear: (() => void) | undefined
  done: Done | false | undefined
}

/** The title of a form or a choice between "Cancel" and "Done", and "Clear" where the choice can be taken back. */
const FormBar = ({ sheet, heading, cancel, clear, done }: FormBarProps) => {
  const { texts } = sheet
  const say = (word: 'cancel' | 'clear' | 'done') => (texts && lookup(`${texts}.${word}`)) ?? t(`core.common.${word}`)
  return (
    <header className={styles.form}>
      <TapArea name="cancel_button" onClick={cancel}>
        {say('cancel')}
      </TapArea>
      {heading}
      <div>
        {clear && (
          <TapArea name="clear_button" onClick={clear}>
            {say('clear')}
          </TapArea>
        )}
        {done && (
          <TapArea
            name={sheet.doneName ?? 'done_button'}
            view={sheet.doneView}
            disabled={!done.enabled}
            data-incomplete={done.incomplete || undefined}
            onClick={done.run}
          >
            {done.label ?? say('done')}
          </TapArea>
        )}
      </div>
    </header>
  )
}
