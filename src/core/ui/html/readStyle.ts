/** An address as the browser writes it in a style, or a text, in which one means nothing. */
export const addresses = /url\("((?:[^"\\]|\\.)*)"\)|"(?:[^"\\]|\\.)*"/g

/**
 * Whether `addresses` finds each address in it. A value with a variable in it stays as somebody has written it, where
 * another spelling could hide one.
 */
function isPlain(value: string) {
  const rest = value.replace(addresses, (_, address?: string) => (address === undefined ? '""' : ''))
  return !/[\\']|\/\*|(url|src)\(|image(-set)?\(.*"/is.test(rest)
}

/** Colours and sizes, and the names of fonts: a text could be an address where the variable is used. */
const isHarmless = (variable: string) => isPlain(variable) && !/url\(|"[^"]*[:/]/i.test(variable)

/** Within each other, a few of them keep the screen from showing anything for minutes. */
const slow = /filter$/

/** Takes out what could bring a picture that nobody has checked. */
export function dropHiddenAddresses(style: CSSStyleDeclaration, { variables = false } = {}) {
  for (const name of [...style]) {
    // The parts of a shorthand with a variable in it have no values of their own.
    const value = style.getPropertyValue(name) || style.cssText
    const isGood = name.startsWith('--') ? variables && /^[\w-]+$/.test(name) && isHarmless(value) : isPlain(value)
    if (!isGood || slow.test(name)) style.removeProperty(name)
  }
}

/** Rules that only say how something looks. Others could hand on an address as variables do. */
const known = new Set([
  'CSSStyleRule',
  'CSSNestedDeclarations',
  'CSSMediaRule',
  'CSSSupportsRule',
  'CSSContainerRule',
  'CSSLayerBlockRule',
  'CSSKeyframesRule',
  'CSSKeyframeRule',
  'CSSFontFaceRule',
])

type Rules = Pick<CSSGroupingRule, 'cssRules' | 'deleteRule'>

/** A style sheet as the browser has read it, with what it says of each kind of element. It fetches no further sheets. */
export function readSheet(text: string) {
  const sheet = new CSSStyleSheet()
  sheet.replaceSync(text)
  const blocks: { style: CSSStyleDeclaration; css: string }[] = []
  const read = (rules: Rules) => {
    for (let at = rules.cssRules.length - 1; at >= 0; at--) {
      const rule = rules.cssRules[at] as CSSRule & Partial<Rules & CSSStyleRule>
      if (!known.has(rule.constructor.name)) rules.deleteRule(at)
      // Its addresses are fonts.
      else if (rule.constructor.name !== 'CSSFontFaceRule') {
        if (rule.style) {
          dropHiddenAddresses(rule.style, { variables: true })
          blocks.push({ style: rule.style, css: rule.style.cssText })
        }
        if (rule.cssRules) read(rule as Rules)
      }
    }
  }
  read(sheet)
  return { sheet, blocks }
}
