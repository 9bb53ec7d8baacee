import { useEffect, useRef } from 'react'
import { AnalyticsService } from '../../analytics'
import { AppLifecycle } from '../../device/lifecycle'
import { services } from '../../services'
import type { VyrScreenModel } from './screenModel'
import { itemOf } from './tapsAbout'

/** What analytics call a screen: its route's name up to the first "_", and what it is about. */
function describe(route: string, model?: VyrScreenModel) {
  const screenName = route.split('_')[0]!
  return { screenName, item: model?.analyticsItem ?? { type: 'Route', value: screenName } }
}

/** Tells the model and analytics when a screen is the one that the member sees, and measures its first load. */
export function useShown(model: VyrScreenModel | undefined, route: string, shown: boolean) {
  const seen = useRef(false)
  useEffect(() => {
    if (!model || !shown) return
    const analytics = services.find(AnalyticsService)
    const screen = describe(route, model)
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
const counted = { click: 'button, [type=checkbox], [type=range]', change: 'select' }

/** For the element around a screen: reports the use of each control that has a name, such as "next_button". */
export function reportTaps(route: string, model?: VyrScreenModel) {
  const report = (event: keyof typeof counted) => (from: { target: EventTarget; currentTarget: Element }) => {
    const control = (from.target as Element).closest<HTMLButtonElement>(counted[event])
    // A screen that holds others leaves theirs to them.
    if (!control?.name || control.closest('[data-reports]') !== from.currentTarget) return
    const part = (from.target as Element).closest<HTMLElement>('button [data-name]')
    const name = part?.dataset.name ?? control.name
    const screen = describe(route, model)
    services.find(AnalyticsService)?.logClick({ name, item: itemOf(control) ?? screen.item, screen })
  }
  return { 'data-reports': true, onClickCapture: report('click'), onChangeCapture: report('change') }
}
