import { memo, useEffect, useRef } from 'react'
import { textChanges } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { Card } from '../../core/ui/Card'
import { Guard } from '../../core/ui/screens/Guard'
import { Bones } from '../../core/ui/screens/Skeletons'
import { messagesAbout } from '../../core/ui/screens/tapsAbout'
import { useGentleArrival } from '../../core/ui/screens/useGentleArrival'
import { useChanges } from '../../core/ui/useChanges'
import { whenNear } from '../../core/ui/whenNear'
import type { HomeSectionModel } from '../menu/homeSection'
import styles from './HomeSectionView.module.css'

/**
 * One that has nothing to show, or never came, leaves no trace; one that can't be loaded anew keeps what it had. It stays as
 * it is while the page around it changes.
 */
export const HomeSectionView = memo(({ model }: { model: HomeSectionModel }) => {
  useChanges(model)
  useChanges(textChanges)
  const place = useRef<HTMLElement>(null)
  // After the first paint, which waits for nothing that has yet to be fetched.
  useEffect(() => {
    const start = () => model.start()
    const stop = model.isStarted ? undefined : model.height ? whenNear(place.current!, start) : start()
    return () => {
      stop?.()
      model.dispose()
    }
  }, [model])
  useGentleArrival(place, model.busy, model.height)
  const { body: Body, loading: Loading } = model.section ?? {}
  const skeleton = Loading ? <Loading /> : model.height > 0 && <SectionSkeleton height={model.height} />
  return (
    <section ref={place} data-key={model.key} {...messagesAbout('Home', model.key)}>
      {model.busy
        ? skeleton
        : (!model.error || model.data !== undefined) &&
          Body && (
            <Guard model={model}>
              <Body data={model.data} item={model.item} />
            </Guard>
          )}
    </section>
  )
})

/** A banner is low; what is higher has a heading over its cards. */
const SectionSkeleton = ({ height }: { height: number }) =>
  height < 180 ? (
    <Bone height={height} />
  ) : (
    <div className={styles.skeleton} style={{ height }}>
      <Bone width="55%" height={20} />
      <Card>
        <Bone height="100%" />
        <Bones of={[2]} />
      </Card>
    </div>
  )
