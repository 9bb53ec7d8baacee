// This build runs in the oldest web views that the app supports.
import { GlobalWorkerOptions, getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs'
import worker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker&url'

GlobalWorkerOptions.workerSrc = worker

/** Scripts within the document are never run. */
export const openPdf = (data: ArrayBuffer) => getDocument({ data, isEvalSupported: false }).promise
