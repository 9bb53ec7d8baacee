import { expect, test } from 'vitest'
import { address, phones, pullDown, rested, sentTo, tap } from './phone'

const phone = phones()

test('a friend opens the invitation that a member has sent, registers with it, and the member sees that he has come', async () => {
  const member = await phone.loggedIn()
  await member.goto('/invitations/invitations')
  await member.getByRole('button', { name: 'Hinzufügen' }).click()
  await member.getByLabel('Vorname *').fill('Tina')
  await member.getByLabel('Nachname *').fill('Freund')
  await member.getByLabel('E-Mail *').fill('tina.freund@example.com')
  await rested(member)
  await fetch(`${address}desk/lose-next-answer?of=invitations`, { method: 'POST' })
  await member.getByRole('button', { name: 'Einladung senden' }).click()
  await member.getByRole('dialog').filter({ hasText: 'tina.freund@example.com' }).getByRole('button').click()
  await member.getByRole('button', { name: 'Tina Freund tina.freund@example.com Verschickt' }).waitFor()

  const friend = await phone()
  const { pathname, search } = new URL((await sentTo('tina.freund')).match(/https\S+/)![0])
  await friend.goto(address + pathname.slice(1) + search)
  await tap(friend, 'Weiter')
  // His account at a partner lacks his name: he goes on by hand.
  const opened = friend.waitForEvent('popup')
  await tap(friend, 'Google')
  const partner = (await opened).getByRole('link').first()
  await partner.evaluate((link: HTMLAnchorElement) => {
    const address = new URL(link.href)
    address.searchParams.delete('code')
    address.searchParams.set('error', 'invalid_request')
    address.searchParams.set('error_description', 'attributes required: [name]')
    link.href = address.href
  })
  await partner.click()
  await tap(friend, 'Registrieren')
  await friend.getByLabel('Vorname *').fill('Tina')
  await friend.getByLabel('Nachname *').fill('Freund')
  await friend.getByLabel('Mobilfunknummer *').fill('+49 151 98765433')
  await tap(friend, 'Weiter')
  await expect.poll(() => sentTo('+4915198765433')).toMatch(/\d{6}/)
  await friend.getByLabel('Code bestätigen').fill((await sentTo('+4915198765433')).match(/\d{6}/)![0])
  await friend.getByLabel('E-Mail *').fill('tina.freund@example.com')
  await friend.getByLabel('Passwort *').fill('Winter-Reifen-27')
  await friend.getByLabel('Passwort bestätigen *').fill('Winter-Reifen-27')
  await tap(friend, 'Weiter')
  await friend.getByRole('switch').nth(0).check()
  await friend.getByRole('switch').nth(1).check()
  await tap(friend, 'Weiter')
  await tap(friend, 'Fertig')

  await pullDown(member)
  await member.getByRole('button', { name: 'Tina Freund tina.freund@example.com Angemeldet' }).waitFor()
})
