import { catchError, combineLatest, map, type Observable, of, switchMap } from 'rxjs'
import { formatDate } from '../../../core/format/dates'
import {
  ProgressTrackersRepository,
  type VyrProgressTrackerDatabaseModel,
} from '../../../core/reference/progressTrackers'
import {
  RecognitionSchemaRepository,
  type VyrRecognitionSchemaDatabaseModel,
  type VyrRecognitionSchemaTierDatabaseModel,
} from '../../../core/reference/recognitionSchema'
import { services } from '../../../core/services'
import { VyrAuthorizationService } from '../../../core/session'
import { sideValue } from '../../../core/sideValue'
import { t } from '../../../core/translations/texts'
import { Bone } from '../../../core/ui/Bone'
import { Card } from '../../../core/ui/Card'
import { HtmlContentView } from '../../../core/ui/html/HtmlContentView'
import { ProgressBar } from '../../../core/ui/ProgressBar'
import { Picture } from '../../../core/ui/pictures/Picture'
import { PageBody } from '../../../core/ui/screens/PageBody'
import { FactsSkeleton } from '../../../core/ui/screens/Skeletons'
import { defineScreen } from '../../../core/ui/screens/screen'
import { FreshScreenModel } from '../../../core/ui/screens/screenModel'
import { Tabs } from '../../../core/ui/Tabs'
import { CmsPagesRepository } from '../../cms/pages'
import { CustomerService } from '../customerService'
import styles from './RecognitionSchemaTierScreen.module.css'
import { TierNameLabel } from './TierNameLabel'
import { tierPicture } from './tierPicture'
import { formatProgress, tierProgress } from './tierProgress'
import {
  currentTier,
  entryTierOf,
  nextTierOf,
  sortTiersByPriority,
  type VyrCustomerRecognitionSchemaTierDatabaseModel,
} from './tiers'

type Schema = VyrRecognitionSchemaDatabaseModel
type Tier = VyrRecognitionSchemaTierDatabaseModel

class RecognitionSchemaTierScreenModel extends FreshScreenModel {
  readonly isMember = services.get(VyrAuthorizationService).isAuthorized
  schema: Schema | null = null
  tiers: readonly Tier[] = []
  held: readonly VyrCustomerRecognitionSchemaTierDatabaseModel[] = []
  /** None: it is still to come. */
  tracker: VyrProgressTrackerDatabaseModel | null | undefined
  /** What the editors say of each tier, by its code. */
  descriptions: Readonly<Record<string, string | null>> = {}
  #chosen: string | null = null

  /** Stays when the tiers come anew. */
  get chosen() {
    return this.tiers.find(({ code }) => code === this.#chosen) ?? this.tiers[0] ?? null
  }

  override load() {
    const all = services
      .get(RecognitionSchemaRepository)
      .schema.watch()
      .pipe(
        switchMap((schema) =>
          combineLatest({
            schema: of(schema),
            descriptions: watchDescriptions(schema),
            held: schema && this.isMember ? services.get(CustomerService).watchSchemaTiers(schema.code) : of([]),
            trackers:
              schema && this.isMember
                ? sideValue(watchSchemaProgressTrackers(schema.code).pipe(catchError(() => of([]))), null)
                : of([]),
          }),
        ),
      )
    this.watch(all, ({ schema, descriptions, held, trackers }) => {
      this.schema = schema
      this.tiers = sortTiersByPriority(schema?.recognitionTiers ?? [])
      this.descriptions = descriptions
      this.held = held
      this.tracker = trackers ? (trackers[0] ?? null) : undefined
    })
  }

  override async refresh() {
    await Promise.all([
      this.isMember
        ? services.get(CustomerService).refreshTier()
        : services.get(RecognitionSchemaRepository).schema.refresh(),
      this.isMember && services.get(ProgressTrackersRepository).trackers.refresh(),
    ])
  }

  choose(code: string) {
    this.#chosen = code
    this.changed()
  }
}

function watchDescriptions(schema: Schema | null): Observable<Record<string, string | null>> {
  const tiers = schema?.recognitionTiers ?? []
  if (!tiers.length) return of({})
  const pages = services.get(CmsPagesRepository)
  const contents = tiers.map(({ code, priority }) =>
    sideValue(pages.page.watch(`tier_${priority}`), null).pipe(map((page) => [code, page?.content ?? null])),
  )
  return combineLatest(contents).pipe(map((found) => Object.fromEntries(found)))
}

const watchSchemaProgressTrackers = (schemaCode: string) =>
  services
    .get(ProgressTrackersRepository)
    .trackers.watch()
    .pipe(
      map((all) =>
        all.filter(
          // One that home has fetched by itself doesn't say whether it is active.
          ({ status, recognitionSchemaCode }) => (status ?? 'A') === 'A' && recognitionSchemaCode === schemaCode,
        ),
      ),
    )

function Progress({ tracker, towards }: { tracker: VyrProgressTrackerDatabaseModel; towards: string }) {
  const { currentValue, maxValue, currentValueText } = tracker
  const label = t('customer.recognition_scheme_tier.progress_to')
  return (
    <div className={styles.progress}>
      <p>
        {label} <strong>{towards}</strong>
      </p>
      <ProgressBar ratio={tierProgress(tracker).ratio} label={`${label} ${towards}`} />
      <p>
        {formatProgress(currentValue)} / {formatProgress(maxValue)}
      </p>
      {currentValueText && <p>{currentValueText}</p>}
    </div>
  )
}

function Status({ model }: { model: RecognitionSchemaTierScreenModel }) {
  const { schema, held, tracker, isMember } = model
  const current = currentTier(held)
  const tier = isMember ? current : entryTierOf(schema)
  const picture = tierPicture(tier)
  return (
    <Card
      className={styles.status}
      data-key={`customer_recognition_schema_tier_screen_${isMember ? 'customer' : 'guest'}_tier`}
    >
      {picture && <Picture name={picture} size={64} />}
      <div className={styles.words}>
        <p>
          {t(isMember ? 'customer.recognition_scheme_tier.status' : 'customer.recognition_scheme_tier.guest.status')}
        </p>
        <TierNameLabel tier={tier} />
        {current?.endDate && (
          <p>
            {t('customer.recognition_scheme_tier.active_until')} {formatDate(current.endDate)}
          </p>
        )}
      </div>
      {tracker === undefined && <Bone height={109} />}
      {tracker && <Progress tracker={tracker} towards={(nextTierOf(schema, held) ?? current)?.name ?? ''} />}
    </Card>
  )
}

function Tier({ model }: { model: RecognitionSchemaTierScreenModel }) {
  const { tiers, chosen, isMember, descriptions } = model
  const title = t(
    isMember ? 'customer.recognition_scheme_tier.statuses' : 'customer.recognition_scheme_tier.guest.statuses',
  )
  return (
    <PageBody>
      <Status model={model} />
      {chosen && (
        <Card className={styles.tiers}>
          <h2>{title}</h2>
          <Tabs
            label={title}
            tabs={tiers.map(({ code, name }) => ({
              name: code,
              text: name ?? '',
              id: 'recognition_schema_tier_tab_item',
              item: { type: 'Recognition schema tier', value: code },
            }))}
            chosen={chosen.code}
            choose={(code) => model.choose(code)}
          />
          <h3>{t('customer.recognition_scheme_tier.about')}</h3>
          <HtmlContentView html={descriptions[chosen.code] ?? ''} />
        </Card>
      )}
    </PageBody>
  )
}

export const RecognitionSchemaTierScreen = defineScreen({
  model: () => new RecognitionSchemaTierScreenModel(),
  title: 'customer.recognition_scheme_tier.title',
  public: true,
  empty: ({ schema }) => !schema && { text: 'customer.recognition_scheme_tier.empty', picture: 'customer/empty_large' },
  loading: () => <FactsSkeleton cards={[3, 3]} />,
  body: Tier,
})
