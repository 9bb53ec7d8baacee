// This build runs in the oldest web views that the app supports, up to version 5. It stays below 5.6.83, where a hole
// opens that version 6 alone has closed: CVE-2026-16633, scripts in documents.
import { GlobalWorkerOptions, getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs'
import worker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker&url'
import { PdfException } from './pdfException'

GlobalWorkerOptions.workerSrc = worker

/** A file of a few bytes can claim millions, and each gets its place on the screen. */
const mostPages = 2000

/** Scripts within the document are never run. */
export async function openPdf(data: ArrayBuffer) {
  const pdf = await getDocument({ data, isEvalSupported: false }).promise
  if (pdf.numPages <= mostPages) return pdf
  await pdf.loadingTask.destroy()
  throw new PdfException(`${pdf.numPages} pages`)
}
