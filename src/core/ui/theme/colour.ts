/** A finite number, or null. */
export function number(text?: string | null) {
  const value = text?.trim() ? Number(text) : Number.NaN
  return Number.isFinite(value) ? value : null
}

/** The editors' `#RRGGBB`, `#AARRGGBB` or `rgba(r,g,b,a)`, written as CSS. */
export function parseColor(text?: string | null) {
  const [, alpha = '', rgb] = /^#([\da-f]{2})?([\da-f]{6})$/i.exec(text ?? '') ?? []
  if (rgb) return `#${rgb}${alpha}`.toLowerCase()
  const parts = /^rgba\((.*)\)$/
    .exec(text ?? '')?.[1]
    ?.split(',')
    .map(number)
  if (parts?.length !== 4 || parts.includes(null) || !parts.slice(0, 3).every(Number.isInteger)) return undefined
  const [r, g, b, a] = parts as [number, number, number, number]
  return `rgba(${r & 255},${g & 255},${b & 255},${a})`
}
