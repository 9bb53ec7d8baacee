/** Puts digits into their groups: "0930" and "00/00" make "09/30". A sign between comes with the digit behind it. */
export function maskDigits(text: string, mask: string) {
  const digits = [...text.replace(/\D/g, '')]
  let made = ''
  let between = ''
  for (const place of mask) {
    if (place !== '0') {
      between += place
      continue
    }
    const digit = digits.shift()
    if (digit === undefined) break
    made += between + digit
    between = ''
  }
  return made
}

/** After as many digits as stood before it while it was typed. */
export function caretAfter(digits: number, masked: string) {
  let at = 0
  for (let left = digits; left > 0 && at < masked.length; at++) if (/\d/.test(masked[at]!)) left--
  return at
}
