import type { Observable } from 'rxjs'
import { Bone } from '../../core/ui/Bone'
import { Button } from '../../core/ui/Button'
import { defineScreen } from '../../core/ui/screen'
import { VyrScreenModel } from '../../core/ui/screenModel'
import type { Close } from '../../core/ui/sheet'
import { DocumentView } from './DocumentView'
import styles from './DocumentView.module.css'
import { type Document, watchDocument, watchPage } from './documents'

class DocumentScreenModel extends VyrScreenModel {
  document: Document | null = null
  readonly #source: () => Observable<Document>
  constructor(source: () => Observable<Document>) {
    super()
    this.#source = source
  }

  override load() {
    this.watch(this.#source(), (document) => {
      this.document = document
    })
  }
}

const widths = ['60%', '100%', '95%', '80%', '45%', '100%', '90%', '70%']
const Loading = () => (
  <div className={styles.loading}>
    {widths.map((width, at) => (
      <Bone key={width + String(at)} height={at % 4 ? 16 : 28} width={width} />
    ))}
  </div>
)

/** The screens differ in where their document comes from, and in what the member can say to it. */
const common = {
  public: true,
  kind: 'form',
  loading: Loading,
  body: ({ model }: { model: DocumentScreenModel }) => model.document && <DocumentView document={model.document} />,
} as const

export const PageScreen = defineScreen({
  ...common,
  model: ({ alias }: { alias: string }) => new DocumentScreenModel(() => watchPage(alias)),
  title: ({ document }) => document?.name ?? '',
})

class ConsentScreenModel extends DocumentScreenModel {
  constructor(
    readonly title: string,
    alias: string,
  ) {
    super(() => watchDocument(alias))
  }
}

export const ConsentScreen = defineScreen({
  ...common,
  model: ({ title, alias }: { title: string; alias: string }) => new ConsentScreenModel(title, alias),
  title: ({ title }) => title,
  titleAtOnce: true,
})

class ConsentAcceptScreenModel extends ConsentScreenModel {
  constructor(
    { title, alias, acceptLabel }: { title: string; alias: string; acceptLabel: string },
    readonly close: Close<boolean>,
  ) {
    super(title, alias)
    this.acceptLabel = acceptLabel
  }
  readonly acceptLabel: string
}

export const ConsentAcceptScreen = defineScreen({
  ...common,
  model: (args: { title: string; alias: string; acceptLabel: string }, close: Close<boolean>) =>
    new ConsentAcceptScreenModel(args, close),
  title: ({ title }) => title,
  titleAtOnce: true,
  panel: ({ model }) => (
    <Button name="accept_button" onClick={() => model.close(true)}>
      {model.acceptLabel}
    </Button>
  ),
})
