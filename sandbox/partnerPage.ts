/** A page of a partner, with what a visitor can do there. */
export const partnerPage = (title: string, links: Record<string, string>) => `<!doctype html>
<html lang="de">
<meta name="viewport" content="width=device-width">
<title>${title}</title>
<style>
  body { margin: 0; padding: 48px 24px; font: 17px system-ui; background: #f3f1ec; color: #222 }
  a { display: block; margin: 12px 0; padding: 14px; border-radius: 8px; background: #fff; color: #1a5; text-align: center }
</style>
<h1>${title}</h1>
${Object.entries(links)
  .map(([label, address]) => `<a href="${address.replaceAll('&', '&amp;')}">${label}</a>`)
  .join('\n')}
`
