import { expect, test } from 'vitest'
import { KeychainException } from '../../device/storage'
import { ApiException, BadCertificateException, NoConnectionException, ToldException } from '../../errors'
import { errorText } from './errorText'

const refused = (code: string, text: string | null) => new ApiException(code, text, {})

test.each([
  ["the editors' back end, with a text of our own", refused('Test', 'Test failed'), 'CMS-API-Testfehler'],
  ['a code that has no text, but a message', refused('Item Not Found', 'Das gibt es nicht.'), 'Das gibt es nicht.'],
  ['a code that says nothing', refused('Item Not Found', null), expect.stringMatching(/\w/)],
  ['no connection', new NoConnectionException('fetch failed'), expect.stringContaining('Netzwerkverbindung')],
  ['words for the member', new ToldException('Bitte später.'), 'Bitte später.'],
  ['a full disk', new KeychainException(new DOMException('', 'QuotaExceededError')), expect.stringContaining('Platz')],
  ['a server that is another one', new BadCertificateException('Pin'), expect.stringContaining('Zertifikat')],
  ['anything else', new TypeError('x is undefined'), expect.not.stringContaining('undefined')],
])('a member can read what went wrong: %s', (_, error, text) => expect(errorText(error)).toEqual(text))
