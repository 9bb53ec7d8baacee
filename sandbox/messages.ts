import { cardPicture } from '../assets/draw.ts'
import { type Feature, notFound } from './backEnds.ts'
import { linesPdf } from './pdf.ts'
import { isNew, type Member, type Store, webSite } from './store.ts'

interface Attachment {
  id: number
  name: string | null
  contentType: string
}

interface Message {
  id: number
  sendDate: string
  /** sent, delivered or read */
  status: 'S' | 'V' | 'A'
  subject: string
  htmlFormat: boolean
  messageBody: string
  attachments: readonly Attachment[]
}

const statusNames = { S: 'Gesendet', V: 'Zugestellt', A: 'Gelesen' }
const ago = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString()

/** As programs for newsletters write it: for a large screen, with tables for its layout. */
const mailOf = (firstName: string) => `
<table width="600" align="center" bgcolor="#ffffff">
<tr><td colspan="2" align="center" bgcolor="#e4002b"><font color="#ffffff"><b>Im Januar</b></font></td></tr>
<tr>
<td width="400">Hallo ${firstName},<br>auf jede Premium-Wäsche gibt es <b>doppelte Punkte</b>.</td>
<td width="200" align="center"><h2>2 ×</h2></td>
</tr>
<tr><td colspan="2">Dazu passt dein Coupon:
<ul><li>Premium-Wäsche zum halben Preis</li><li>an allen Stationen mit Waschanlage</li></ul></td></tr>
<tr><td colspan="2" align="center"><a href="${webSite}/coupons-and-vouchers">Zu deinen Coupons</a></td></tr>
</table>`

const issue = (member: Member): Message[] => {
  const { id, firstName } = member
  const number = (at: number) => 7000 + (id - 100234) * 10 + at
  const welcome: Message = {
    id: number(1),
    sendDate: ago(30 * 24),
    status: isNew(member) ? 'S' : 'A',
    subject: 'Willkommen bei Ruvo Extras',
    htmlFormat: false,
    messageBody: `Hallo ${firstName},\n\nschön, dass du dabei bist! Zeig beim Bezahlen deine Karte, und die Punkte sind dir sicher.\n\nDein Team von Ruvo Extras`,
    attachments: [],
  }
  if (isNew(member)) return [welcome]
  return [
    {
      id: number(3),
      sendDate: ago(26),
      status: 'S',
      subject: 'Doppelte Punkte auf jede Premium-Wäsche',
      htmlFormat: true,
      messageBody: mailOf(firstName),
      attachments: [
        { id: 1, name: 'Preisliste Wäsche.pdf', contentType: 'application/pdf' },
        { id: 2, name: 'Waschanlage.svg', contentType: 'image/svg+xml' },
      ],
    },
    {
      id: number(2),
      sendDate: ago(9 * 24),
      status: 'V',
      subject: 'Deine Punkte verfallen bald',
      htmlFormat: false,
      messageBody: `Hallo ${firstName},\n\n120 Punkte verfallen am Monatsende.\nMehr dazu: ${webSite}/punkte\nFragen? service@ruvo.example oder 0800-1234567`,
      attachments: [],
    },
    welcome,
  ]
}

const messagesOf = (store: Store, member: Member) => store.of(member, 'messages', issue)

/** To all members at once, as a campaign does. */
export function sendToAll(store: Store, { id, title, body }: { id: number; title: string; body: string }) {
  const message = { id, status: 'S', subject: title, htmlFormat: false, messageBody: body, attachments: [] } as const
  for (const member of store.members) messagesOf(store, member).unshift({ ...message, sendDate: ago(0) })
}

/** As in life, the list has no texts. */
const listed = ({ id, sendDate, status, subject }: Message) => ({
  id,
  sendDate,
  status,
  statusName: statusNames[status],
  subject,
  channel: 'O',
  channelName: 'App',
})

export const messages: Feature = ({ platform, gateway, store }) => {
  const find = (member: Member, id: string) => {
    const message = messagesOf(store, member).find((one) => String(one.id) === id)
    if (!message) throw notFound()
    return message
  }
  for (const backEnd of [platform, gateway]) {
    backEnd.get('/me/messages', ({ req, json, var: { member } }) => {
      const wanted = (req.query('statuses') ?? 'A,S,V').split(',')
      const all = messagesOf(store, member).filter(({ status }) => wanted.includes(status))
      const first = Number(req.query('firstResult') ?? 0)
      return json(all.slice(first, first + 100).map(listed), 200, { 'X-Total-Count': String(all.length) })
    })
    backEnd.get('/me/messages-count', ({ req, json, var: { member } }) => {
      const count = messagesOf(store, member).filter(({ status }) => status === req.query('status')).length
      return json(count ? { count } : {})
    })
    backEnd.get('/me/messages/:id', ({ req, json, var: { member } }) => {
      const message = find(member, req.param('id'))
      const { htmlFormat, messageBody } = message
      return json({ ...listed(message), sentTo: member.login, eventType: 'CAMPAIGN', htmlFormat, messageBody })
    })
    backEnd.get('/me/messages/:id/attachments', ({ req, json, var: { member } }) =>
      json(find(member, req.param('id')).attachments),
    )
    backEnd.get('/me/messages/:id/attachments/:attachment', ({ req, body, var: { member } }) => {
      const { attachments } = find(member, req.param('id'))
      const attachment = attachments.find(({ id }) => String(id) === req.param('attachment'))
      if (!attachment) throw notFound()
      const isPdf = attachment.contentType === 'application/pdf'
      const file = isPdf
        ? linesPdf(['Basis 9,90 €', 'Komfort 13,90 €', 'Premium 17,90 €'])
        : cardPicture('car-profile', ['#DCEAFF', '#B1D3FF', '#FFFFFF'])
      return body(file, 200, { 'content-type': attachment.contentType, 'cache-control': 'max-age=604800' })
    })
    backEnd.post('/me/messages/:id/acknowledge', ({ req, body, var: { member } }) => {
      find(member, req.param('id')).status = 'A'
      return body(null, 204)
    })
    backEnd.post('/me/messages/:id/delete', ({ req, body, var: { member } }) => {
      const all = messagesOf(store, member)
      all.splice(all.indexOf(find(member, req.param('id'))), 1)
      return body(null, 204)
    })
  }
}
