// This build runs in the oldest web views that the app supports, up to version 5. It stays below 5.6.83, where a hole
// opens that version 6 alone has closed: CVE-2026-16633, scripts in documents.
import { GlobalWorkerOptions, getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs'
import worker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker&url'

GlobalWorkerOptions.workerSrc = worker

/** Scripts within the document are never run. */
export const openPdf = (data: ArrayBuffer) => getDocument({ data, isEvalSupported: false }).promise
