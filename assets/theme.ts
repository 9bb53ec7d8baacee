import theme from '../src/core/ui/theme.json' with { type: 'json' }
import { buttonRules } from './buttons.ts'

const media = {
  lightContrast: '(prefers-contrast: more)',
  dark: '(prefers-color-scheme: dark)',
  darkContrast: '(prefers-color-scheme: dark) and (prefers-contrast: more)',
} as const

/** Pixels that grow with the text size of the device. */
const rem = (pixels: number) => `${pixels / 16}rem`

const variables = (entries: [string, string | number][]) =>
  entries.map(([name, value]) => `--${name}:${value}`).join(';')

/** The theme as CSS variables: colours by name, fonts as `--font-…`, sizes as `--spacing-…` and so on. */
export function themeCss() {
  const colours = Object.entries(theme.colors)
  const fonts = Object.entries(theme.textStyles).map(([name, style]): [string, string] => [
    `font-${name}`,
    `${'italic' in style ? 'italic ' : ''}${style.weight} ${rem(style.size)}/${rem(style.lineHeight)} ${theme.typeface}, sans-serif`,
  ])
  const sizes = Object.entries(theme.dimensions).flatMap(([kind, steps]) =>
    Object.entries(steps).map(([step, size]): [string, string] => [`${kind}-${step}`, `${size}px`]),
  )
  const light = colours.map(([name, values]): [string, string] => [name, values.light])
  const rules = [`:root{${variables([...light, ...fonts, ...sizes])}}`, ...buttonRules('light')]
  for (const [definition, query] of Object.entries(media) as [keyof typeof media, string][]) {
    const changed = colours.filter(([, values]) => values[definition] !== values.light || definition === 'darkContrast')
    rules.push(
      `@media ${query}{:root{${variables(changed.map(([name, values]): [string, string] => [name, values[definition]]))}}`,
      ...buttonRules(definition),
      '}',
    )
  }
  return rules.join('\n')
}
