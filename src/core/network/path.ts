const encode = (value: string | number) => {
  const text = String(value)
  if (text === '.' || text === '..') throw new TypeError('A path value must not be "." or ".."')
  return encodeURIComponent(text)
}

/** `/me/coupons/${id}` with each value encoded, so that no value can change which call is made. */
export const path = (parts: TemplateStringsArray, ...values: (string | number)[]) =>
  parts.reduce((made, part, at) => made + encode(values[at - 1]!) + part)

const telling = /(\/(?:invitations|customer-security-questions)\/)[^/]+/

/** As a log or a report may hold it: some name a member by his login, or what he was sent by mail. */
export const discreetPath = (path: string) => path.replace(telling, '$1***')

/** The path of a public file; its slashes stay. */
export const filePath = (file: string) => `/files/${file.split('/').map(encode).join('/')}`
