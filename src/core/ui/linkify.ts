interface TextPiece {
  text: string
  /** Where a tap leads, for a link. */
  href?: string
}

const kinds = [
  { pattern: /[\w.%+-]+@[\w.-]+\.\w{2,}/g, scheme: 'mailto:' },
  { pattern: /https?:\/\/[\w-]+(\.[\w-]+)+([\w.,@?^=%&:/~+#-]*[\w@?^=%&/~+#-])?/g, scheme: '' },
  { pattern: /[\d-]{9,}/g, scheme: 'tel:' },
]

/** Finds addresses, links and phone numbers in a text. Each character is in one piece, in order. */
export function linkify(text: string): TextPiece[] {
  const found = kinds.flatMap(({ pattern, scheme }) =>
    [...text.matchAll(pattern)].map((match) => ({ at: match.index, text: match[0], href: scheme + match[0] })),
  )
  const pieces: TextPiece[] = []
  let end = 0
  // The first of those that overlap stays; the order of the kinds decides between those that begin together.
  for (const link of found.toSorted((a, b) => a.at - b.at)) {
    if (link.at < end) continue
    if (link.at > end) pieces.push({ text: text.slice(end, link.at) })
    pieces.push({ text: link.text, href: link.href })
    end = link.at + link.text.length
  }
  if (end < text.length) pieces.push({ text: text.slice(end) })
  return pieces
}
