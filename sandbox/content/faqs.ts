const category = (id: string, name: string, description: string, questions: [question: string, answer: string][]) => ({
  _id: id,
  name,
  description,
  publish: true,
  imageUrl: `{origin}/ccms-api/attachments/download/${id}`,
  items: questions.map(([question, answer], at) => ({
    _id: `${id}-${at + 1}`,
    categoryId: id,
    order: at + 1,
    publish: true,
    question,
    answer,
  })),
})

export const faqs: Record<string, readonly object[]> = {
  faq: [
    category('faq-points', 'Punkte', 'Sammeln und einlösen', [
      ['Wann verfallen meine Punkte?', '<p>Nach <b>36 Monaten</b>, immer zum Monatsende.</p>'],
      [
        'Warum fehlt ein Einkauf?',
        '<p>Buchungen dauern bis zu 24 Stunden. Fehlt er dann noch, trägt ihn unser <a href="{web}/pages/contact">Service</a> nach. Halte den Kassenbon bereit.</p>',
      ],
      ['Kann ich Punkte verschenken?', '<p>Ja, an jedes andere Mitglied: unter <i>Mehr&nbsp;› Punkte</i>.</p>'],
    ]),
    category('faq-app', 'App und Karte', 'An der Kasse und unterwegs', [
      ['Geht die Karte auch ohne Netz?', '<p>Ja, sobald du sie einmal geöffnet hast.</p>'],
      [
        'Wie ändere ich meine E-Mail-Adresse?',
        '<p>Lässt sie sich unter <i>Mehr&nbsp;› Mein Konto</i> nicht antippen, ändert sie unser <a href="{web}/pages/contact">Service</a> für dich.</p>',
      ],
      ['Ich habe mein Telefon verloren. Und nun?', '<p>Melde dich am neuen Gerät an und ändere dein Passwort.</p>'],
    ]),
    category('faq-pump', 'Tanken und bezahlen', 'Direkt an der Zapfsäule', [
      [
        'Warum wird mehr reserviert, als ich tanke?',
        '<p>Deine Bank hält den gewählten Höchstbetrag fest. Abgebucht wird nur, was du getankt hast; der Rest ist meist nach wenigen Minuten wieder frei.</p>',
      ],
      ['Bekomme ich eine Quittung?', '<p>Ja, unter <i>Mehr&nbsp;› Verlauf</i>.</p>'],
    ]),
    { ...category('faq-charging', 'Laden', 'Strom an der Station', []), publish: false },
  ].map((one, at) => ({ ...one, order: at + 1 })),
}
