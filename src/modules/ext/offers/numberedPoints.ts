/** "1. First 2. Second" → ["First", "Second"]. What stands before the first number is none of them. */
export function splitNumberedPoints(text: string | null): readonly string[] {
  if (!text) return []
  const [, ...points] = text.split(/\d+\./)
  if (!points.length) return [text]
  // A number that ends the text has no point.
  if (!points.at(-1)!.replace(' ', '')) points.pop()
  return points.map((point) => point.trim())
}
