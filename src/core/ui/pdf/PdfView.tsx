import type { PDFDocumentProxy } from 'pdfjs-dist'
import { useEffect, useEffectEvent, useState } from 'react'
import { logger } from '../../device/logger'
import { t } from '../../translations/texts'
import { TextSkeleton } from '../screens/Skeletons'
import { StateView } from '../screens/StateView'
import { PdfPage } from './PdfPage'
import styles from './PdfView.module.css'
import { PdfException } from './pdfException'
import { usePinch } from './usePinch'

const log = logger('VyrPdfViewController')

interface Props {
  file: Blob
  /** Takes the place of the message that the document can't be shown. */
  failed?: (error: PdfException) => void
}

/** A PDF document: one page below the other, which two fingers enlarge. */
export function PdfView({ file, failed }: Props) {
  const [document, setDocument] = useState<PDFDocumentProxy | 'failed'>()
  const [place, zoom] = usePinch(5)
  const told = useEffectEvent((error: PdfException) => failed?.(error))
  useEffect(() => {
    let gone = false
    const opened = import('./openPdf').then(async ({ openPdf }) => openPdf(await file.arrayBuffer()))
    opened.then(
      (pdf) => gone || setDocument(pdf),
      (cause) => {
        log.severe('Error loading PDF document', cause)
        if (gone) return
        setDocument('failed')
        told(new PdfException('No PDF document', { cause }))
      },
    )
    return () => {
      gone = true
      setDocument(undefined)
      opened.then((pdf) => pdf.loadingTask.destroy()).catch(() => undefined)
    }
  }, [file])

  if (document === 'failed' && failed) return null
  if (document === 'failed')
    return (
      <StateView picture="core/error_large" title={t('core.errors.title')} message={t('core.errors.pdf.general')} />
    )
  return (
    <div ref={place} className={styles.place}>
      {!document && <TextSkeleton />}
      <div className={styles.pages} style={{ width: `${zoom * 100}%` }}>
        {document &&
          Array.from({ length: document.numPages }, (_, at) => at + 1).map((number) => (
            <PdfPage key={number} document={document} number={number} zoom={zoom} />
          ))}
      </div>
    </div>
  )
}
