import { number, parseColor } from './colour'
import builtIn from './theme.json'
import { type Definition, type Theme, themeCss, variables } from './themeCss'

/** What the editors set, such as `lightTheme.color.primaryBrand` to `#FF0000`. */
export interface ThemeItem {
  code: string
  value: string | null
}

export const overridesCss = (items: readonly ThemeItem[]) =>
  [themeCss(overrideTheme(items)), ...followingCss(items)].join('\n')

const brand = (share: number) => `color-mix(in srgb, var(--primaryBrand) ${share}%, transparent)`

/**
 * The built-in look has shades of its own beside the theme's colours. Each follows its colour as soon as the editors set
 * that; the last row counts.
 */
const following: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  primaryBrand: {
    soft: 'color-mix(in srgb, var(--primaryBrand) 11%, var(--background))',
    veil: 'color-mix(in srgb, color-mix(in srgb, var(--primaryBrand) 60%, black) 55%, transparent)',
  },
  onPrimaryBrand: { onBadge: 'var(--onPrimaryBrand)' },
  onSecondaryBrand: { onAccent: 'var(--onSecondaryBrand)' },
  barrier: { veil: 'var(--barrier)' },
  shadow: {
    lift: '0 2px 12px var(--shadow)',
    floatLift: '0 2px 8px var(--shadow)',
    barShadow: '0 2px 6px var(--shadow)',
  },
  shadowVariant: { panelLift: '0 -4px 18px var(--shadowVariant)' },
  skeleton1: { bone: 'var(--skeleton1)' },
  skeleton3: { boneShine: 'var(--skeleton3)' },
  success: { ok: 'var(--success)' },
  error: { alert: 'var(--error)' },
}
/** In the light the shadows are the brand's, and the main buttons and the member's own ground have a blue beside it. */
const followingInLight: typeof following = {
  primaryBrand: {
    lift: `0 1px 2px ${brand(6)}, 0 4px 14px ${brand(8)}`,
    panelLift: `0 -4px 18px ${brand(10)}`,
    floatLift: `0 2px 8px ${brand(15)}`,
    barShadow: `0 2px 6px ${brand(8)}`,
    clientColor14: 'var(--primaryBrand)',
    onFilled: 'var(--onPrimaryBrand)',
    hero: 'var(--primaryBrand)',
    heroFoot: 'color-mix(in srgb, var(--primaryBrand) 80%, black)',
    heroDrop: 'color-mix(in srgb, var(--primaryBrand) 90%, white)',
  },
  onPrimaryBrand: { onHero: 'var(--onPrimaryBrand)' },
}

function followingCss(items: readonly ThemeItem[]) {
  return Object.values(builtIn.definitions).flatMap(({ override, brightness, highContrast }) => {
    const isSet = (name: string) =>
      parseColor(items.find(({ code }) => code === `${override}.color.${name}`)?.value) !== undefined
    const rows = brightness === 'light' ? [following, followingInLight] : [following]
    const values = rows
      .flatMap((row) => Object.entries(row))
      .flatMap(([name, shades]) => (isSet(name) ? Object.entries(shades) : []))
      // There edges take the place of shadows.
      .filter(([shade]) => !highContrast || !/lift|shadow/i.test(shade))
    const contrast = highContrast ? '(prefers-contrast: more)' : '(not (prefers-contrast: more))'
    return values.length
      ? [`@media (prefers-color-scheme: ${brightness}) and ${contrast}{:root{${variables(values)}}}`]
      : []
  })
}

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
