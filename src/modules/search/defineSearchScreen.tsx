import { t } from '../../core/translations/texts'
import { Button } from '../../core/ui/Button'
import { Card } from '../../core/ui/Card'
import { TextField } from '../../core/ui/fields/TextField'
import { IconButton } from '../../core/ui/IconButton'
import { ItemList } from '../../core/ui/lists/ItemList'
import { LabelRow } from '../../core/ui/lists/LabelRow'
import type { Findable, SearchTag } from '../../core/ui/lists/searchSource'
import { Icon } from '../../core/ui/pictures/Icon'
import { SectionHeading } from '../../core/ui/SectionHeading'
import { Ring } from '../../core/ui/Spinner'
import { useAnnounced } from '../../core/ui/screens/announcements'
import { PageBody } from '../../core/ui/screens/PageBody'
import { ListSkeleton } from '../../core/ui/screens/Skeletons'
import { StateView } from '../../core/ui/screens/StateView'
import { defineScreen } from '../../core/ui/screens/screen'
import { messagesAbout, tapsAbout } from '../../core/ui/screens/tapsAbout'
import { TapArea } from '../../core/ui/TapArea'
import { useViewKey } from '../../core/ui/viewKey'
import styles from './defineSearchScreen.module.css'
import { type Found, type Search, SearchScreenModel } from './searchScreenModel'

type Model = SearchScreenModel<Findable>

const tagName = (model: Model, { code }: SearchTag) => t(`${model.search.words}.tag`, { tag: code })

const SearchField = ({ model }: { model: Model }) =>
  !model.committed && (
    <search>
      <form
        className={styles.field}
        onSubmit={(event) => {
          event.preventDefault()
          model.commit()
        }}
      >
        <TextField
          kind="search"
          name="search_field"
          aria-label={t('core.common.search')}
          placeholder={t(`${model.search.words}.hint`)}
          enterKeyHint="search"
          // Whoever opens a search wants to type.
          autoFocus
          field={model.query}
          prefix={
            <span className={styles.lens}>
              <Icon name="core/search_active_icon" />
              <Icon name="core/search_unactive_icon" />
            </span>
          }
          suffix={
            <>
              {model.searching && <Ring size={24} />}
              {!model.isEmpty && (
                <IconButton
                  icon="core/close_icon"
                  size={16}
                  name="clear_button"
                  className={styles.clear}
                  label={t(`${model.search.words}.clear`)}
                  onClick={({ currentTarget }) => {
                    // He goes on typing.
                    currentTarget.form?.querySelector('input')?.focus()
                    model.clear()
                  }}
                />
              )}
            </>
          }
        />
      </form>
    </search>
  )

function Tags({ model }: { model: Model }) {
  const key = useViewKey('tags_container')
  return (
    model.tags.length > 0 && (
      <div className={styles.tags} data-key={key}>
        {model.tags.map((tag) => (
          <TapArea
            key={tag.code}
            name="tag_tap"
            aria-pressed={model.isChosen(tag)}
            onClick={() => model.toggle(tag)}
            {...tapsAbout('Tag', tag.code)}
          >
            {tagName(model, tag)}
          </TapArea>
        ))}
      </div>
    )
  )
}

function History({ model }: { model: Model }) {
  const key = useViewKey('hints_list')
  const title = t(`${model.search.words}.history.title`)
  return (
    model.hints.length > 0 && (
      <>
        <div className={styles.heading}>
          <h2>{title}</h2>
          <Button look="text" name="clear_history_button" onClick={() => model.clearHistory()}>
            {t(`${model.search.words}.history.clear`)}
          </Button>
        </div>
        <Card className={styles.rows} data-key={key}>
          <ItemList items={model.hints} id={(hint) => hint} label={title}>
            {(hint) => (
              <div {...tapsAbout('Search hint', hint)}>
                <LabelRow
                  icon="core/search_hint_icon"
                  label={hint}
                  name="search_hint_item_tap"
                  onClick={() => model.repeat(hint)}
                />
              </div>
            )}
          </ItemList>
        </Card>
      </>
    )
  )
}

const NothingFound = ({ model }: { model: Model }) => (
  <StateView
    data-key={useViewKey(model.search.emptyKey)}
    picture="core/search_empty_large"
    message={t(`${model.search.words}.empty`)}
  />
)

function aboutOf(kind: Findable) {
  const item = kind.about?.()
  return item && messagesAbout(item.type, item.value)
}

/** The names of what was found. */
function Names({ model, found }: { model: Model; found: readonly Found<Findable>[] }) {
  const key = useViewKey('results_list')
  return (
    <>
      {found.map(({ kind, items }) => (
        <section key={kind.heading ?? ''} {...aboutOf(kind)}>
          {kind.heading && <SectionHeading>{kind.heading}</SectionHeading>}
          <Card className={styles.rows} data-key={key}>
            <ItemList items={items} id={kind.id} rowHeight={56} label={kind.heading}>
              {(item) => (
                <div {...tapsAbout('Search result', kind.id(item))}>
                  <LabelRow
                    icon="core/search_result_icon"
                    label={kind.label(item)}
                    name="search_item_tap"
                    onClick={() => kind.open(item)}
                  />
                </div>
              )}
            </ItemList>
          </Card>
        </section>
      ))}
      <Button name="search_button" onClick={() => model.commit()}>
        {t(`${model.search.words}.action`)}
      </Button>
    </>
  )
}

/** The things themselves. */
const Things = ({ model, found }: { model: Model; found: readonly Found<Findable>[] }) =>
  found.map(({ kind, items }) => (
    <section key={kind.heading ?? ''} {...aboutOf(kind)}>
      {kind.heading && <SectionHeading>{kind.heading}</SectionHeading>}
      {model.search.things(kind, items)}
    </section>
  ))

function Results({ model }: { model: Model }) {
  const { answer, committed } = model
  const found = answer?.found.filter(({ items }) => items.length) ?? []
  const count = found.flatMap(({ items }) => items).length
  useAnnounced(count ? `${t(`${model.search.words}.result`)}: ${count}` : null)
  if (!answer && !committed) return <History model={model} />
  if (!found.length) return answer?.complete ? <NothingFound model={model} /> : <ListSkeleton />
  return committed ? <Things model={model} found={found} /> : <Names model={model} found={found} />
}

function Body({ model }: { model: Model }) {
  const committed = useViewKey('committed_results')
  const { text, tags } = model.question
  const note = model.answer?.found.some(({ withoutTags }) => withoutTags) ? t('core.search.without_tags') : null
  useAnnounced(note)
  const asked = [text && `„${text}“`, ...tags.map((tag) => tagName(model, tag))].filter(Boolean)
  return (
    <PageBody className={styles.page} data-key={model.committed ? committed : undefined}>
      {!model.committed && <Tags model={model} />}
      {model.committed && asked.length > 0 && <p>{asked.join(' • ')}</p>}
      {note && <p>{note}</p>}
      <Results model={model} />
    </PageBody>
  )
}

/** Shows the names of what it finds while the member types, and the things themselves when he says so. */
export const defineSearchScreen = <A, K extends Findable>(search: (args: A) => Search<K>) =>
  defineScreen<SearchScreenModel<K>, A>({
    model: (args) => new SearchScreenModel(search(args)),
    title: ({ search, committed }) => (committed ? t(`${search.words}.result`) : search.title),
    titleAtOnce: true,
    public: true,
    top: SearchField,
    loading: () => <ListSkeleton picture={false} rows={5} />,
    body: Body,
  })
