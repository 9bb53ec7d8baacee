import theme from '../src/core/ui/theme.json' with { type: 'json' }

type Definition = 'light' | 'lightContrast' | 'dark' | 'darkContrast'
type Value = string | Partial<Record<Definition, string>>

/** How a property of a button style is written as a variable. */
const properties: Record<string, (name: string) => [string, string]> = {
  background: (name) => ['fill', `var(--${name}, transparent)`],
  disabledBackground: (name) => ['fillOff', `var(--${name}, transparent)`],
  color: (name) => ['ink', `var(--${name})`],
  disabledColor: (name) => ['inkOff', `var(--${name})`],
  outline: (name) => ['line', `var(--${name})`],
  overlay: (name) => ['tint', `var(--${name})`],
  text: (name) => ['font', `var(--font-${name})`],
  padding: (name) => ['inset', `var(--insets-${name})`],
}

/** The variables of each button style that differ from the light definition, or all of them for the light one. */
export function buttonRules(definition: Definition) {
  return Object.entries(theme.buttons).flatMap(([style, values]) => {
    const variables = Object.entries(values as unknown as Record<string, Value>).flatMap(([property, value]) => {
      const write = properties[property]
      if (!write) return []
      const [now, light] = typeof value === 'string' ? [value, value] : [value[definition], value.light]
      if (now === undefined || (definition !== 'light' && now === light)) return []
      return [write(now)]
    })
    return variables.length ? [`.${style}{${variables.map(([name, value]) => `--${name}:${value}`).join(';')}}`] : []
  })
}
