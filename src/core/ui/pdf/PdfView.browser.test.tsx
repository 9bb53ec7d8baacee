import { createRoot } from 'react-dom/client'
import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { PdfView } from './PdfView'

const root = createRoot(document.body.appendChild(document.createElement('div')))
afterEach(() => root.render(null))

/** A document of one page, whatever it claims; its table of contents is left for the reader to rebuild. */
const pdf = (words: string, pages = 1) => {
  const text = `BT /F1 40 Tf 20 100 Td (${words}) Tj ET`
  return new Blob([
    `%PDF-1.4
1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
2 0 obj<</Type/Pages/Kids[3 0 R]/Count ${pages}>>endobj
3 0 obj<</Type/Page/Parent 2 0 R/MediaBox[0 0 300 200]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>endobj
4 0 obj<</Length ${text.length}>>stream
${text}
endstream endobj
5 0 obj<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>endobj
trailer<</Root 1 0 R>>
%%EOF`,
  ])
}

const show = (file: Blob) =>
  root.render(
    <div style={{ height: 600 }}>
      <PdfView file={file} />
    </div>,
  )

test('a receipt is drawn in the width of the screen, with its words for a screen reader', async () => {
  show(pdf('Quittung'))
  const words = page.getByText('Quittung')
  await expect.element(words).toBeInTheDocument()
  const paper = document.querySelector('canvas')!
  // Wherever he touches it.
  expect(words.element().getBoundingClientRect()).toEqual(paper.getBoundingClientRect())
  expect(paper.clientWidth / paper.clientHeight).toBeCloseTo(1.5, 1)
  const { data } = paper.getContext('2d')!.getImageData(0, 0, paper.width, paper.height)
  expect(data.some((value, at) => at % 4 === 0 && value < 50)).toBe(true)
})

test.each([
  ['what is no PDF', new Blob(['<html>'])],
  ['a document that claims a million pages', pdf('Falle', 1_000_000)],
])('%s isn’t shown, and the member reads so', async (_, file) => {
  show(file)
  await expect.element(page.getByText('PDF-Dateivorschau konnte nicht generiert werden')).toBeVisible()
})
