import { createRoot } from 'react-dom/client'
import { afterEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { LauncherService } from '../../device/launcher'
import { HtmlImagesService } from '../../files/stores'
import { services } from '../../services'
import { HtmlContentView } from './HtmlContentView'
import { OwnStyleView } from './OwnStyleView'

const root = createRoot(document.body.appendChild(document.createElement('div')))
const launchUrl = vi.fn()
services.lazy(LauncherService, () => ({ launchUrl }) as unknown as LauncherService)
afterEach(() => root.render(null))

const pixel = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw=='
const ran = `document.title = 'ran'`

test('a page full of traps and mistakes shows its words, runs nothing and stays in its place', async () => {
  const before = document.title
  root.render(
    <>
      <HtmlContentView
        html={`
        <p onclick="${ran}">Erst <b>fett<i></p> dann <script>${ran}</script><style>* { display: none }</style>weiter<style>p {}</style>
        <header>Kopf</header>
        <a href="javascript:${ran}">Falle</a> <a href="ruvo://coupons?a=1&amp;b=2">Coupons</a>
        <form action="https://evil.example"><input name="password" autofocus><button onclick="${ran}">Senden</button></form>
        <img src="x" onerror="${ran}"><iframe srcdoc="<script>parent.${ran}</script>"></iframe>
        <svg onload="${ran}"><a xlink:href="javascript:${ran}">S</a></svg>
        <div style="position: fixed; inset: 0; background: url(file:///etc/passwd)">Deckel</div>
        <div style="margin: 8px 0 0 -900px; transform: scale(9)">Rand</div>
        <table><thead><th>Zeile</th></thead><tr>${'<td>Spalte</td>'.repeat(40)}</tr>`}
      />
      <button type="button">Fertig</button>
    </>,
  )
  const link = page.getByRole('link', { name: 'Coupons' })
  await expect.element(link).toBeVisible()
  for (const words of ['fett', 'weiter', 'Kopf', 'Falle', 'Senden', 'Deckel', 'Zeile'])
    await expect.element(page.getByText(words)).toBeVisible()
  expect(page.getByText('Rand').element().getBoundingClientRect().left).toBeGreaterThanOrEqual(0)
  expect(document.querySelector('form, input, iframe, svg, img, style:not(head *)')).toBeNull()

  await userEvent.click(page.getByText('Falle'))
  await userEvent.click(page.getByText('Senden'))
  await userEvent.click(link)
  await userEvent.click(page.getByRole('button', { name: 'Fertig' }))
  expect(launchUrl.mock.calls).toEqual([['ruvo://coupons?a=1&b=2']])
  expect(document.title).toBe(before)
  expect(document.documentElement.scrollWidth).toBeLessThanOrEqual(window.innerWidth)
})

test('markup says where a line ends, not how it was written', async () => {
  root.render(
    <div style={{ whiteSpace: 'pre-line' }}>
      <HtmlContentView html={'<p>Im\n  Januar</p>\n\n<p>doppelt</p>'} />
    </div>,
  )
  const shown = page.getByText('Januar')
  await expect.element(shown).toBeVisible()
  // biome-ignore lint/performance/useDomNodeTextContent: as it is laid out
  expect((shown.element().parentElement as HTMLElement).innerText).toBe('Im Januar\n\ndoppelt')
})

test('a mail made for a large screen keeps its layout on a phone', async () => {
  const inner =
    '<table width="600"><tr><td width="300">Links</td><td width="300" align="right">Rechts</td></tr></table>'
  root.render(
    <div style={{ width: 360 }}>
      <HtmlContentView isPage html={`<table width="100%"><tr><td>${inner}</td></tr></table>`} />
    </div>,
  )
  const right = page.getByText('Rechts')
  await expect.element(right).toHaveStyle({ borderWidth: '0px' })
  const words = document.createRange()
  words.selectNodeContents(right.element())
  const { left, right: end } = words.getBoundingClientRect()
  const place = right.element().closest('div')!.getBoundingClientRect()
  expect(left).toBeGreaterThan(place.left + 180)
  expect(end).toBeLessThanOrEqual(place.right)
})

test('pictures come from the web, from the text and from the app, once they are checked, and from nowhere else', async () => {
  const drawing = new Blob(['<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'], {
    type: 'image/svg+xml',
  })
  const trap = new Blob(['<svg><script>alert(1)</script></svg>'], { type: 'image/svg+xml' })
  const files: Record<string, Blob> = { 'https://cms.example/a.svg': drawing, 'https://cms.example/trap.svg': trap }
  const real = globalThis.fetch
  vi.stubGlobal('fetch', async (address: string) => (files[address] ? new Response(files[address]) : real(address)))
  services.lazy(HtmlImagesService, () => new HtmlImagesService())
  const sources = {
    'https://cms.example/a.svg': expect.stringMatching(/^blob:/),
    'https://cms.example/trap.svg': null,
    [pixel]: pixel,
    [`data:image/svg+xml,${encodeURIComponent(await trap.text())}`]: null,
    'asset:assets/images/core/empty_large.webp': expect.stringContaining('/core/empty_large.svg'),
    'asset:': null,
    'attachments/a.png': null,
    'file:///a.png': null,
    'ftp://cms.example/a.png': null,
    [`data:image/png;base64,${'A'.repeat(6_990_764)}`]: null,
  }
  root.render(
    <HtmlContentView
      html={Object.keys(sources)
        .map((source) => `<img src="${source}">`)
        .join('<br>')}
    />,
  )
  const shown = () => [...document.images].filter(({ hidden }) => !hidden).map(({ src }) => src)
  await expect.poll(shown).toEqual(Object.values(sources).filter(Boolean))
  await services.get(HtmlImagesService).removeAll()
  vi.unstubAllGlobals()
})

test('the pictures of a page with a look of its own are checked too, and its fonts stay', async () => {
  const files: Record<string, string> = {
    'https://cms.example/b.svg': '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>',
    'https://cms.example/trap.svg': '<svg onload="alert(1)"/>',
  }
  vi.stubGlobal(
    'fetch',
    async (address: string) => new Response(new Blob([files[address]!], { type: 'image/svg+xml' })),
  )
  services.lazy(HtmlImagesService, () => new HtmlImagesService())
  const font = `@font-face { font-family: A; src: url("https://cms.example/a.woff2") }`
  const sheet = `${font} b { background: url(https://cms.example/b.svg) } i { background: url('https://cms.example/trap.svg') }`
  root.render(<OwnStyleView html={`<style>${sheet}</style><b>Hallo</b>`} />)
  const shown = () => document.querySelector('div > div > div')?.shadowRoot?.querySelector('style')?.textContent
  await expect.poll(shown).toMatch(/a\.woff2.* b \{ background: url\("blob:.* i \{ background: none/)
  await services.get(HtmlImagesService).removeAll()
  vi.unstubAllGlobals()
})

const trap = 'https://trap.example/a.png'
const hidden = [
  `--x: u\\72l('${trap}'); background-image: var(--x)`,
  `--x: '${trap}'; background-image: image-set(var(--x) 1x)`,
  `background: u\\72l('${trap}') var(--none, red)`,
  `background: image-set('${trap}' 1x) var(--none, red)`,
  `background-image: image-set('${trap}' 1x)`,
  `background-image: url(${trap.slice('https:'.length)})`,
]
test.each([
  ...hidden.map((style) => ['on an element', `<p style="${style}">Text</p>`]),
  ...hidden.map((style) => ['in a rule', `<style>p { ${style} }</style><p>Text</p>`]),
  ['in a further sheet', `<style>@import '${trap}';</style><p>Text</p>`],
  [
    'behind a text that looks like a font',
    `<style>p::after { content: '@font-face {'; background: url(${trap}) }</style><p>Text</p>`,
  ],
])('no picture hides from its check %s: %s', async (_, html) => {
  vi.stubGlobal('fetch', async () => Promise.reject(new TypeError('Nobody there')))
  root.render(<OwnStyleView html={`<style>p { --ink: rgb(1 2 3); color: var(--ink) }</style>${html}`} />)
  await expect.element(page.getByText('Text')).toHaveStyle({ color: 'rgb(1, 2, 3)' })
  expect(document.querySelector('div > div > div')!.shadowRoot!.innerHTML).not.toContain('trap')
  vi.unstubAllGlobals()
})

test('a page with a look of its own stays in its place, whatever it says of that', async () => {
  const everywhere = ':host { position: fixed !important; inset: 0 !important; z-index: 9 !important }'
  root.render(
    <>
      <button type="button">Zurück</button>
      <OwnStyleView html={`<style>${everywhere}</style><p>Überall</p>`} />
    </>,
  )
  await userEvent.click(page.getByRole('button', { name: 'Zurück' }))
})

test('a link within a page leads to its place', async () => {
  root.render(
    <HtmlContentView html={`<a href="#end">Zum Ende</a><p style="height: 3000px"></p><h2 id="end">Ende</h2>`} />,
  )
  await userEvent.click(page.getByText('Zum Ende'))
  await expect.element(page.getByText('Ende', { exact: true })).toBeInViewport()
})
