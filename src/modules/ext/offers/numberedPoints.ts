export interface NumberedText {
  /** What stands before the first number. */
  intro: string
  points: readonly string[]
}

/**
 * "So: 1. First 2. Second" → "So:" and ["First", "Second"]. Legal text loses nothing but the numbers, which the list
 * shows again: a number counts only where the next one is due, so dates and amounts stay.
 */
export function splitNumberedPoints(text: string | null): NumberedText {
  const starts: { number: number; text: number }[] = []
  for (const { 0: found, 1: number, index } of (text ?? '').matchAll(/(?<!\S)(\d+)\.(?!\d)/g))
    if (Number(number) === starts.length + 1) starts.push({ number: index, text: index + found.length })
  if (!text || !starts.length) return { intro: '', points: text ? [text] : [] }
  const points = starts.map((start, at) => text.slice(start.text, starts[at + 1]?.number).trim())
  // A number that ends the text has no point.
  if (!points.at(-1)) points.pop()
  return { intro: text.slice(0, starts[0]!.number).trim(), points }
}
