import { useLayoutEffect, useState } from 'react'
import { useChanges } from '../useChanges'
import type { VyrScreenModel } from './screenModel'

/** The model of a view, which lives as long as it. It loads first: what is in memory shows in the first look. */
export function useModel<M extends VyrScreenModel | undefined>(make: () => M): M {
  const [model] = useState(() => {
    const made = make()
    made?.begin()
    return made
  })
  useChanges(model)
  useLayoutEffect(() => {
    // While the app is being developed, a changed view ends its model and goes on with it.
    if (model?.isDisposed) model.begin()
    return () => model?.dispose()
  }, [model])
  return model
}
