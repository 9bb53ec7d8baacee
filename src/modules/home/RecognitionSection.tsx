import { NavigationService } from '../../core/navigation/navigationService'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { Bone } from '../../core/ui/Bone'
import { IconButton } from '../../core/ui/IconButton'
import { Icon } from '../../core/ui/pictures/Icon'
import { consent } from '../cms/routes'
import { tierProgress } from '../customer/tiers/tierProgress'
import { defineSection } from '../menu/homeSection'
import { Hero, HeroSkeleton } from './Hero'
import { MemberCards } from './MemberCards'
import styles from './RecognitionSection.module.css'
import { type Recognition, refreshRecognition, watchRecognition } from './recognition'

export const recognitionSection = defineSection<Recognition>({
  watch: (item) => watchRecognition(item?.property('code') ?? ''),
  refresh: (item) => refreshRecognition(item?.property('code') ?? ''),
  loading: () => <HeroSkeleton height={368} />,
  body: ({ data: { customer, tracker, tier, balance }, item }) => {
    const about = item?.property('alias')
    const title = t('ext.core.home.recognition_info_title')
    return (
      <Hero className={styles.recognition}>
        <header>
          <h1>{t('ext.core.home.recognition_greeting', { name: customer?.firstName ?? '' })}</h1>
          {about && (
            <IconButton
              icon="core/information_icon"
              name="home_recognition_info_icon"
              data-key="home_recognition_info_icon"
              label={title}
              onClick={() => services.get(NavigationService).pushNamed(consent, { title, alias: about })}
            />
          )}
        </header>
        {tracker === 'coming' ? <ProgressSkeleton /> : tracker && <Progress {...tierProgress(tracker)} />}
        <MemberCards tier={tier} balance={balance} name="recognition_redeem_points_button" />
      </Hero>
    )
  },
})

const arc = 'M22.32 109.52A62 62 0 1 1 118.68 109.52'

const Ring = ({ ratio = 0 }) => (
  <div className={styles.ring}>
    <svg viewBox="0 0 141 120" aria-hidden="true">
      <path d={arc} />
      {ratio > 0 && <path d={arc} pathLength={100} strokeDasharray={`${ratio * 100} 100`} />}
    </svg>
    <Icon name="ext/recognition_refueling_icon" size={66} />
  </div>
)

const ProgressSkeleton = () => (
  <div className={`${styles.progress} ${styles.coming}`}>
    <Ring />
    <div>
      <Bone width="80%" height={32} />
      <Bone width="60%" height={18} />
    </div>
  </div>
)

const Progress = ({ goal, reached, remaining, ratio }: ReturnType<typeof tierProgress>) => (
  <div className={styles.progress}>
    <Ring ratio={ratio} />
    <p>
      <strong>
        {reached
          ? t('ext.core.home.recognition_congrats')
          : t('ext.core.home.recognition_remaining', { points: remaining })}
      </strong>
      {reached
        ? t('ext.core.home.recognition_target_reached', { maxValue: goal })
        : t('ext.core.home.recognition_bonus')}
    </p>
  </div>
)
