import { HtmlContentView } from '../../core/ui/html/HtmlContentView'
import { OwnStyleView } from '../../core/ui/html/OwnStyleView'
import { WebPageView } from '../../core/ui/html/WebPageView'
import { PdfView } from '../../core/ui/pdf/PdfView'
import { useViewKey } from '../../core/ui/viewKey'
import styles from './DocumentView.module.css'
import type { Document } from './documents'

export const DocumentView = ({ document }: { document: Document }) => (
  <div className={styles.document} data-key={useViewKey('web_view')}>
    <Content document={document} />
  </div>
)

function Content({ document }: { document: Document }) {
  if ('address' in document) return <WebPageView address={document.address} title={document.name} />
  if ('pdf' in document) return <PdfView file={document.pdf} />
  if (document.hasOwnStyle) return <OwnStyleView html={document.html} />
  return <HtmlContentView isPage html={document.html} className={styles.page} />
}
