/** Without tags and entities. A "%" that encodes nothing is one. */
export function htmlToPlainText(html: string) {
  return decoded(html)
    .replace(/>\r?\n</g, '><')
    .replace(/\r?\n|<br ?\/?>/g, ' ')
    .replace(/<[^>]*>|&[^;]+;/g, ' ')
    .trim()
}

function decoded(text: string) {
  try {
    return decodeURIComponent(text.replaceAll('+', '%20'))
  } catch {
    return text
  }
}
