import type { Observable } from 'rxjs'
import { Button } from '../../core/ui/Button'
import { TextSkeleton } from '../../core/ui/screens/Skeletons'
import { defineScreen } from '../../core/ui/screens/screen'
import { FreshScreenModel } from '../../core/ui/screens/screenModel'
import type { Close } from '../../core/ui/screens/sheet'
import { DocumentView } from './DocumentView'
import { type Document, openElsewhere, watchDocument, watchHtmlFile, watchPage } from './documents'

class DocumentScreenModel extends FreshScreenModel {
  document: Document | null = null
  readonly #source: () => Observable<Document>
  readonly #alias: string | undefined
  constructor(source: () => Observable<Document>, alias?: string) {
    super()
    this.#source = source
    this.#alias = alias
  }

  override get analyticsItem() {
    return this.#alias === undefined ? undefined : { type: 'Alias', value: this.#alias }
  }

  override load() {
    this.watch(this.#source(), (document) => {
      this.document = document
    })
  }

  /** What the member reads stays as it is. */
  override onReturned() {
    if (this.error) super.onReturned()
  }
}

/** The screens differ in where their document comes from, and in what the member can say to it. */
const common = {
  public: true,
  kind: 'form',
  loading: TextSkeleton,
  body: ({ model }: { model: DocumentScreenModel }) => model.document && <DocumentView document={model.document} />,
} as const

export const PageScreen = defineScreen({
  ...common,
  model: ({ alias }: { alias: string }) => new DocumentScreenModel(() => watchPage(alias), alias),
  title: ({ document }) => document?.name ?? '',
})

class TitledDocumentModel extends DocumentScreenModel {
  constructor(
    readonly title: string,
    source: () => Observable<Document>,
    alias?: string,
  ) {
    super(source, alias)
  }
}
const titled = { title: ({ title }: TitledDocumentModel) => title, titleAtOnce: true }

export const HtmlFileScreen = defineScreen({
  ...common,
  ...titled,
  model: ({ title, fileId }: { title: string; fileId: string }) =>
    new TitledDocumentModel(title, () => watchHtmlFile(fileId)),
})

class ConsentScreenModel extends TitledDocumentModel {
  readonly #openElsewhere: () => Promise<boolean>
  readonly #close: Close<void>

  constructor({ title, alias }: { title: string; alias: string }, close: Close<void>) {
    super(title, () => watchDocument(alias), alias)
    this.#openElsewhere = () => openElsewhere(alias)
    this.#close = close
  }

  override async load() {
    // Another page of the app, such as the FAQ, comes in place of this one.
    if (await this.#openElsewhere()) this.#close()
    else super.load()
  }
}

export const ConsentScreen = defineScreen({
  ...common,
  ...titled,
  model: (args: { title: string; alias: string }, close: Close<void>) => new ConsentScreenModel(args, close),
})

class ConsentAcceptScreenModel extends TitledDocumentModel {
  constructor(
    { title, alias, acceptLabel }: ConsentAcceptArguments,
    readonly close: Close<boolean>,
  ) {
    super(title, () => watchDocument(alias), alias)
    this.acceptLabel = acceptLabel
  }
  readonly acceptLabel: string
}

interface ConsentAcceptArguments {
  title: string
  alias: string
  acceptLabel: string
}

export const ConsentAcceptScreen = defineScreen({
  ...common,
  ...titled,
  model: (args: ConsentAcceptArguments, close: Close<boolean>) => new ConsentAcceptScreenModel(args, close),
  panel: ({ model }) => (
    <Button name="accept_button" onClick={() => model.close(true)}>
      {model.acceptLabel}
    </Button>
  ),
})
