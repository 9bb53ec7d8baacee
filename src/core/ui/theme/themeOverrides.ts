import { number, parseColor } from './colour'
import builtIn from './theme.json'
import { type Definition, type Theme, themeCss } from './themeCss'

/** What the editors set, such as `lightTheme.color.primaryBrand` to `#FF0000`. */
export interface ThemeItem {
  code: string
  value: string | null
}

export const overridesCss = (items: readonly ThemeItem[]) => themeCss(overrideTheme(items))

/** The built-in theme with the editors' values. A number stays near the built-in one; what can't be read is left out. */
export function overrideTheme(items: readonly ThemeItem[]): Theme {
  const theme = structuredClone(builtIn)
  const { overrides, definitions } = theme
  // The first of several holds.
  const values = new Map(items.toReversed().map(({ code, value }) => [code, value]))

  for (const [name, colours] of Object.entries(theme.colors)) {
    if (overrides.colors.except.includes(name)) continue
    for (const [definition, { override }] of Object.entries(definitions))
      colours[definition as Definition] =
        parseColor(values.get(`${override}.color.${name}`)) ?? colours[definition as Definition]
  }
  for (const [name, style] of Object.entries(theme.textStyles)) {
    const [, size, lineHeight] = /^font\(([^,]*),([^,)]*).*\)$/.exec(values.get(`font.${name}`) ?? '') ?? []
    if (overrides.textStyles.except.includes(name) || number(size) === null || number(lineHeight) === null) continue
    style.size = near(style.size, size, overrides.textStyles.sizeBand)
    style.lineHeight = near(style.lineHeight, lineHeight, overrides.textStyles.lineHeightBand)
  }
  for (const [kind, steps] of Object.entries(theme.dimensions) as [
    keyof Theme['dimensions'],
    Record<string, number>,
  ][]) {
    const { code, band, except = [] } = overrides[kind] as { code: string; band: number; except?: string[] }
    for (const [step, size] of Object.entries(steps))
      if (!except.includes(step)) steps[step] = near(size, values.get(code.replace('{name}', step)), band)
  }
  return theme
}

const near = (size: number, text: string | null | undefined, band: number) =>
  Math.max(0, size - band, Math.min(size + band, number(text) ?? size))
