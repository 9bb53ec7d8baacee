import { partnerPage } from './partnerPage.ts'

/** The member's bank, in his own browser: it asks about a payment or a new card, or has nothing more to ask. */
export function bankPage(asked: { id: string; amount?: number | null } | undefined) {
  if (!asked) return partnerPage('Vielen Dank. Kehren Sie jetzt in die App zurück.', {})
  const sum = asked.amount ? `${(asked.amount / 100).toFixed(2).replace('.', ',')} €` : 'diese Karte'
  const button = (answer: string, label: string) =>
    `<form method="post" action="/bank/${encodeURIComponent(asked.id)}/${answer}"><button>${label}</button></form>`
  return `${partnerPage(`Ihre Bank fragt: Geben Sie ${sum} für Ruvo Extras frei?`, {})}
${button('yes', 'Ja, freigeben')}
${button('no', 'Nein, ablehnen')}
<style>button { width: 100%; margin: 6px 0; padding: 14px; border: 0; border-radius: 8px; font: inherit; background: #fff }</style>`
}
