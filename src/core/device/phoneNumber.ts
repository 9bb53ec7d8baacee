/** A number as it is dialled and sent: "+49 (0) 171-234" is +49171234, since the zero is for calls from within. */
export const keepPhoneCharacters = (text: string) =>
  text
    .trim()
    .replace(/^(\+.*?)\(0\)/, '$1')
    .replace(/(?!^\+)\D/g, '')
