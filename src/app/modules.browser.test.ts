import { expect, test } from 'vitest'
import type { Route, Sheet } from '../core/navigation/route'
import { moduleList } from './modules'

type Declared = Pick<Route<never>, 'name' | 'path'> & Partial<Pick<Sheet<never, unknown>, 'dialog'>>

/** Every page, sheet and dialog that has a name. */
const files = import.meta.glob<Record<string, unknown>>(
  ['../modules/**/routes.ts', '../core/**/sheets.ts', '../core/**/guestSheets.ts', '../core/ui/lists/searchSource.ts'],
  { eager: true },
)
const declared = Object.values(files)
  .flatMap((file) => Object.values(file))
  .filter((one): one is Declared => typeof one === 'object' && one !== null && 'path' in one && 'name' in one)

/** What only the brand has: the platform's edition leads nowhere near it. */
const ofBrand = ({ name }: Declared) => name.startsWith('ext')

test.each([
  ['brand', declared],
  ['platform', declared.filter((one) => !ofBrand(one))],
] as const)('in the edition "%s" every page and sheet opens, or leads on to one that does', async (edition, wanted) => {
  const modules = moduleList(edition)
  const views = new Map<string, () => Promise<unknown>>([
    ...modules.flatMap(({ pages = [] }) => pages).map(({ route, load }) => [route.path, load] as const),
    ...modules.flatMap(({ sheets = [] }) => sheets).map(({ sheet, load }) => [sheet.path, load] as const),
  ])
  const leadsOn = new Set(modules.flatMap(({ redirects = [] }) => redirects).map(({ from }) => from.path))
  const missing: string[] = []
  for (const { name, path } of wanted) {
    const load = views.get(path)
    if (load ? !(await load()) : !leadsOn.has(path)) missing.push(name)
  }
  expect(wanted.length).toBeGreaterThan(100)
  expect(missing).toEqual([])
})
