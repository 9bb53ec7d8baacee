import { useContext, useEffect, useRef } from 'react'
import { type AnalyticsItem, AnalyticsService, latestTap } from '../../analytics'
import { AppLifecycle } from '../../device/lifecycle'
import { services } from '../../services'
import { IsShown } from './isShown'
import type { VyrScreenModel } from './screenModel'
import { itemOf, messageItemOf } from './tapsAbout'

/** What a message that comes now is about: the last tap says it, or else the screen that was seen last. */
let latest: AnalyticsItem | undefined
export const latestItem = () => latest

/** What analytics call a screen: the path of its route, and what it is about. */
const describe = (path: string, model?: VyrScreenModel, source?: AnalyticsItem) => ({
  screenName: path,
  item: model?.analyticsItem ?? source ?? { type: 'Route', value: path },
})

/**
 * Tells the model and analytics when a screen is the one that the member sees, and measures its first load. `source` is
 * what one without a model is about.
 */
export function useShown(path: string, model?: VyrScreenModel, source?: AnalyticsItem) {
  const shown = useContext(IsShown)
  const seen = useRef(false)
  useEffect(() => {
    if (!shown) return
    const analytics = services.find(AnalyticsService)
    const screen = describe(path, model, source)
    latest = screen.item
    // What is tapped in a frame of its own, nobody here sees.
    latestTap.about = { item: screen.item, screen }
    analytics?.routeDidPush(screen)
    return () => void analytics?.routeDidPop(screen)
  }, [path, model, source, shown])

  useEffect(() => {
    if (!model || !shown) return
    model.seen.next(true)
    model.onShown()
    if (seen.current) model.onReturned()
    seen.current = true
    const left = services.find(AppLifecycle)?.changes.subscribe((change) => {
      model.seen.next(change === 'resumed')
      if (change === 'paused') return model.onPausedShown()
      model.onResumedShown()
      model.onReturned()
    })
    return () => {
      left?.unsubscribe()
      model.seen.next(false)
      model.onHidden()
    }
  }, [model, shown])

  useEffect(() => {
    if (!model) return
    const trace = services.find(AnalyticsService)?.createDisplayTrace(describe(path, model))
    if (!trace) return
    const stopWhenReady = () => {
      if (model.busy) return
      unsubscribe()
      trace.then((running) => running.stop())
    }
    const unsubscribe = model.subscribe(stopWhenReady)
    stopWhenReady()
    return unsubscribe
  }, [model, path])
}

/** Which controls a tap or a change counts for. A field for text counts for none. */
const counted = { click: 'button, [type=checkbox]', pointerup: '[type=range]', change: 'select' }

/** For the element around a screen: reports the use of each control that has a name, such as "next_button". */
export function reportTaps(path: string, model?: VyrScreenModel, source?: AnalyticsItem) {
  const report = (event: keyof typeof counted) => (from: { target: EventTarget; currentTarget: Element }) => {
    const screen = describe(path, model, source)
    // Of screens in one another, the innermost comes last.
    latestTap.about = { item: itemOf(from.target as Element) ?? screen.item, screen }
    const control = (from.target as Element).closest<HTMLButtonElement>(counted[event])
    // A screen that holds others leaves theirs to them.
    if (!control || control.closest('[data-reports]') !== from.currentTarget) return
    latest = messageItemOf(control) ?? screen.item
    if (!control.name) return
    const part = (from.target as Element).closest<HTMLElement>('button [data-name]')
    const name = part?.dataset.name ?? control.name
    services.find(AnalyticsService)?.logClick({ name, item: itemOf(control) ?? screen.item, screen })
  }
  return {
    'data-reports': true,
    onClickCapture: report('click'),
    // A finger that drags a slider makes no click.
    onPointerUpCapture: report('pointerup'),
    onChangeCapture: report('change'),
  }
}
