import { fromBase64 } from '../../../core/base64'
import { type LinkParts, link } from '../../../core/navigation/link'
import { authorizationEmailConfirmation, authorizationForgotPasswordSet } from '../../authorization/routes'

/** The links of the mails that the login's provider sends; the name of the user is UTF-8 in Base64. */
export const mailLinks = [
  link({
    path: '/resetpassword',
    opens: authorizationForgotPasswordSet,
    args: (parts) => {
      const sent = codeAndUsername(parts)
      return sent && { ...sent, isMigrated: parts.query.get('ismigrated') === 'true' }
    },
  }),
  link({ path: '/confirmsignup', opens: authorizationEmailConfirmation, args: codeAndUsername }),
]

function codeAndUsername({ query }: LinkParts) {
  const code = query.get('code')
  const username = query.get('username')
  if (code === null || username === null) return null
  // An unescaped "+" of the Base64 text reads as a blank.
  const bytes = fromBase64(username.replaceAll(' ', '+'))
  return { code, username: new TextDecoder('utf-8', { fatal: true }).decode(bytes) }
}
