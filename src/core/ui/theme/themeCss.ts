import type theme from './theme.json'

export type Theme = typeof theme
export type Definition = keyof Theme['definitions']

const media: Partial<Record<Definition, string>> = {
  lightContrast: '(prefers-contrast: more)',
  dark: '(prefers-color-scheme: dark)',
  darkContrast: '(prefers-color-scheme: dark) and (prefers-contrast: more)',
}

/** Pixels that grow with the text size of the device. */
const rem = (pixels: number) => `${pixels / 16}rem`

/** Two lines of a heading never touch. */
const lineHeight = ({ size, lineHeight }: { size: number; lineHeight: number }) =>
  lineHeight > size ? rem(lineHeight) : 1.2

export const variables = (entries: readonly [string, string | number][]) =>
  entries.map(([name, value]) => `--${name}:${value}`).join(';')

/** The theme as CSS variables: colours by name, fonts as `--font-…`, sizes as `--spacing-…`, buttons as classes. */
export function themeCss(theme: Theme) {
  const colours = Object.entries(theme.colors)
  const fonts = Object.entries(theme.textStyles).map(([name, style]): [string, string] => [
    `font-${name}`,
    `${'italic' in style ? 'italic ' : ''}${style.weight} ${rem(style.size)}/${lineHeight(style)} ${theme.typeface}, ${theme.typeface} Extended, sans-serif`,
  ])
  const sizes = Object.entries(theme.dimensions).flatMap(([kind, steps]) =>
    Object.entries(steps).map(([step, size]): [string, string] => [`${kind}-${step}`, `${size}px`]),
  )
  const light = colours.map(([name, values]): [string, string] => [name, values.light])
  const rules = [`:root{${variables([...light, ...fonts, ...sizes])}}`, ...buttonRules(theme, 'light')]
  for (const [definition, query] of Object.entries(media) as [Definition, string][]) {
    const changed = colours.filter(([, values]) => values[definition] !== values.light || definition === 'darkContrast')
    const values = changed.map(([name, values]): [string, string] => [name, values[definition]])
    rules.push(`@media ${query}{:root{${variables(values)}}`, ...buttonRules(theme, definition), '}')
  }
  return rules.join('\n')
}

/** How a property of a button style is written as a variable. */
const properties: Record<string, (value: string) => [string, string]> = {
  background: (colour) => ['fill', `var(--${colour}, transparent)`],
  disabledBackground: (colour) => ['fillOff', `var(--${colour}, transparent)`],
  color: (colour) => ['ink', `var(--${colour})`],
  disabledColor: (colour) => ['inkOff', `var(--${colour})`],
  outline: (colour) => ['line', `var(--${colour})`],
  overlay: (colour) => ['tint', `var(--${colour})`],
  text: (style) => ['font', `var(--font-${style})`],
  padding: (inset) => ['inset', `var(--insets-${inset})`],
}

/** The variables of each button style; of the other definitions, where they differ from the light one. */
function buttonRules(theme: Theme, definition: Definition) {
  type Value = string | Record<Definition, string>
  return Object.entries(theme.buttons).flatMap(([style, values]) => {
    const written = Object.entries(values as unknown as Record<string, Value>).flatMap(([property, value]) => {
      const [now, light] = typeof value === 'string' ? [value, value] : [value[definition], value.light]
      return properties[property] && (definition === 'light' || now !== light) ? [properties[property](now)] : []
    })
    return written.length ? [`.${style}{${variables(written)}}`] : []
  })
}
