import type { Colours } from '../draw.ts'

/** Things that the icon set lacks, drawn as its objects are, in a box of 180. */
const drawn =
  (drawing: (tone: string, accent: string) => string) =>
  ({ line, accent, halo }: Colours, tone: string) => {
    const inside = drawing(tone, accent)
    const edge = halo === 'none' ? '' : `<g stroke="${halo}" stroke-width="12">${inside}</g>`
    return `<g fill="#FFFFFF" stroke-linecap="round" stroke-linejoin="round">${edge}<g stroke="${line}" stroke-width="5.6">${inside}</g></g>`
  }

export const ownObjects: Readonly<Record<string, ReturnType<typeof drawn>>> = {
  'thermos-mug': drawn(
    (tone) =>
      `<path d="M52 48H128L118 156a10 10 0 0 1-10 9H72a10 10 0 0 1-10-9Z"/><path d="M56 84H124L120 128H60Z" fill="${tone}"/><rect x="44" y="28" width="92" height="20" rx="7" fill="${tone}"/><path d="M74 28V17h32v11"/>`,
  ),
  'espresso-machine': drawn(
    (tone) =>
      `<path d="M112 66h34v74h-34Z"/><rect x="22" y="24" width="136" height="44" rx="11" fill="${tone}"/><circle cx="130" cy="46" r="8"/><path d="M42 46h36M44 68v12h44v-12M88 74h16M66 80v9"/><path d="M46 104h40v12a13 13 0 0 1-13 13H59a13 13 0 0 1-13-13Z"/><rect x="22" y="140" width="136" height="20" rx="8" fill="${tone}"/>`,
  ),
}
