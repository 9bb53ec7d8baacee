import { NavigationService } from '../../navigation/navigationService'
import { services } from '../../services'
import { type TextKey, t } from '../../translations/texts'
import { Button } from '../Button'
import { IconButton } from '../IconButton'
import { Animation, type AnimationName } from '../pictures/Animation'
import { Icon } from '../pictures/Icon'
import { Picture, type PictureName } from '../pictures/Picture'
import { Ring } from '../Spinner'
import { useViewKey } from '../viewKey'
import { FadeSwitch } from './FadeSwitch'
import { PageSheet } from './PageSheet'
import { defineScreen, type ScreenDefinition } from './screen'
import type { VyrScreenModel } from './screenModel'
import styles from './statusScreen.module.css'

type Said<M> = TextKey | ((model: M) => string | null)

/** What a screen says about something that others decide, such as a payment. */
export interface Status<M> {
  /** The first status whose test holds shows. */
  test: (model: M) => boolean
  picture: PictureName | { animation: AnimationName; plays?: 'on' | 'never' }
  /** The picture's width, where that isn't the usual one. */
  size?: number
  /** What the member must do, or not yet, while he waits. A hidden one keeps its place. */
  notice?: { text: TextKey; look: 'warning' | 'done'; isHidden?: boolean }
  /** The name of the picture's key, and of what turns. */
  keys?: { picture?: string; progress?: string }
  title: Said<M>
  message?: Said<M>
  /** It is under way, and the member waits; true: there is nothing more to say. */
  progress?: TextKey | true
  /** What turns meanwhile, where that isn't the ring. */
  film?: () => AnimationName | null
  /** Facts, such as how much has been fuelled. */
  rows?: (model: M) => readonly (readonly [label: string, value: string])[]
  /** The first stands out. */
  buttons?: readonly StatusButton<M>[]
}

export interface StatusButton<M> {
  /** Under this name analytics count its taps. */
  name: string
  /** Its key, where another control of the page has that name. */
  view?: string
  label: TextKey
  onClick: (model: M) => unknown
  /** Without it, always. */
  isOffered?: (model: M) => boolean
}

/** A page that shows how something stands, from a table of what it can say. */
export const statusScreen = <M extends VyrScreenModel, A = void, R = void>({
  states,
  ...definition
}: Omit<ScreenDefinition<M, A, R>, 'title' | 'body' | 'panel'> & { states: readonly Status<M>[] }) => {
  const statusOf = (model: M) => states.find(({ test }) => test(model))
  return defineScreen<M, A, R>({
    title: () => '',
    head: () => (
      <div className={styles.head}>
        <IconButton
          icon="core/close_icon"
          look="floating"
          label={t('core.common.close')}
          name="close_button"
          onClick={() => services.get(NavigationService).back()}
        />
      </div>
    ),
    ...definition,
    body: ({ model }) => {
      const status = statusOf(model)
      if (!status) return null
      const { picture, notice } = status
      return (
        <PageSheet
          className={styles.texts}
          above={
            <div className={styles.stage}>
              {notice && (
                <p role="status" className={`${styles.notice} ${styles[notice.look]}`} data-hidden={notice.isHidden}>
                  <Icon name="core/information_icon" />
                  {t(notice.text)}
                </p>
              )}
              <FadeSwitch fills step={typeof picture === 'string' ? picture : picture.animation}>
                <StatusPicture {...status} />
              </FadeSwitch>
            </div>
          }
        >
          <StatusTexts status={status} model={model} />
        </PageSheet>
      )
    },
    panel: ({ model }) =>
      (statusOf(model)?.buttons ?? [])
        .filter(({ isOffered }) => isOffered?.(model) ?? true)
        .map(({ name, view, label, onClick }, at) => (
          <Button key={name} name={name} view={view} look={at ? 'outlined' : 'filled'} onClick={() => onClick(model)}>
            {t(label)}
          </Button>
        )),
  })
}

const waits = () => undefined

const StatusPicture = ({ picture, size, keys }: Pick<Status<never>, 'picture' | 'size' | 'keys'>) => (
  <div className={styles.picture} data-key={useViewKey(keys?.picture ?? 'image')}>
    {typeof picture === 'string' ? (
      <Picture name={picture} size={size ?? 280} />
    ) : (
      <Animation
        name={picture.animation}
        size={size ?? 160}
        loop={picture.plays === 'on'}
        onLoaded={picture.plays === 'never' ? waits : undefined}
      />
    )}
  </div>
)

function StatusTexts<M>({ status, model }: { status: Status<M>; model: M }) {
  const say = (said: Said<M> | undefined) => (typeof said === 'function' ? said(model) : said && t(said))
  const { title, message, rows, progress, keys } = status
  const film = status.film?.()
  const ring = <Ring size={40} />
  const turning = useViewKey(keys?.progress ?? 'progress')
  return (
    <>
      <div role="status">
        <h1>{say(title)}</h1>
        {message && <p>{say(message)}</p>}
      </div>
      {rows && (
        <dl>
          {rows(model).map(([label, value]) => (
            <div key={label}>
              <dt>{label}</dt>
              <dd>{value}</dd>
            </div>
          ))}
        </dl>
      )}
      {progress && (
        <div className={styles.progress} data-key={turning}>
          {film ? <Animation name={film} size={120} loop until={ring} /> : ring}
          {progress !== true && t(progress)}
        </div>
      )}
    </>
  )
}
