import { useContext, useEffect, useRef } from 'react'
import { type AnalyticsItem, AnalyticsService } from '../../analytics'
import { AppLifecycle } from '../../device/lifecycle'
import { services } from '../../services'
import { IsShown } from './isShown'
import type { VyrScreenModel } from './screenModel'
import { itemOf } from './tapsAbout'

/** What the screen that was seen last is about. */
let latest: AnalyticsItem | undefined
export const latestItem = () => latest

/** What analytics call a screen: its route's name up to the first "_", and what it is about. */
function describe(route: string, model?: VyrScreenModel, source?: AnalyticsItem) {
  const screenName = route.split('_')[0]!
  return { screenName, item: model?.analyticsItem ?? source ?? { type: 'Route', value: screenName } }
}

/** Tells the model and analytics when a screen is the one that the member sees, and measures its first load. */
export function useShown(model: VyrScreenModel | undefined, route: string) {
  const shown = useContext(IsShown)
  const seen = useRef(false)
  useEffect(() => {
    if (!model || !shown) return
    const analytics = services.find(AnalyticsService)
    const screen = describe(route, model)
    latest = screen.item
    analytics?.routeDidPush(screen)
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
      analytics?.routeDidPop(screen)
      model.seen.next(false)
      model.onHidden()
    }
  }, [model, route, shown])

  useEffect(() => {
    if (!model) return
    const trace = services.find(AnalyticsService)?.createDisplayTrace(describe(route, model))
    if (!trace) return
    const stopWhenReady = () => {
      if (model.busy) return
      unsubscribe()
      trace.then((running) => running.stop())
    }
    const unsubscribe = model.subscribe(stopWhenReady)
    stopWhenReady()
    return unsubscribe
  }, [model, route])
}

/** Which controls a tap or a change counts for. A field for text counts for none. */
const counted = { click: 'button, [type=checkbox]', pointerup: '[type=range]', change: 'select' }

/** For the element around a screen: reports the use of each control that has a name, such as "next_button". */
export function reportTaps(route: string, model?: VyrScreenModel, source?: AnalyticsItem) {
  const report = (event: keyof typeof counted) => (from: { target: EventTarget; currentTarget: Element }) => {
    const control = (from.target as Element).closest<HTMLButtonElement>(counted[event])
    // A screen that holds others leaves theirs to them.
    if (!control?.name || control.closest('[data-reports]') !== from.currentTarget) return
    const part = (from.target as Element).closest<HTMLElement>('button [data-name]')
    const name = part?.dataset.name ?? control.name
    const screen = describe(route, model, source)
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
