import { installPackages } from './install.mjs'

const port = Number(process.env.PORT ?? 5173)
if (!(port >= 0 && port < 65536)) {
  console.error(`PORT is no port: ${process.env.PORT}`)
  process.exit(1)
}
installPackages()
const { createServer } = await import('vite')

const server = await createServer({ server: { port } })
await server.listen()
const address = server.resolvedUrls?.local[0]
/** @type {{ members: { login: string, about: string }[] }} */
const { members } = await (await fetch(`${address}desk/state`)).json()

console.log(`
  Ruvo Extras is running. Open the phone and the desk beside it:

    ${address}desk

  The app alone is at ${address}
  Log in as one of these, with the password Ruvo-Extras-1:

${members.map(({ login, about }) => `    ${login.padEnd(32)} ${about}`).join('\n')}
`)
