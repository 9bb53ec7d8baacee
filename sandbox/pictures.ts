import type { Context } from 'hono'
import { cardPicture } from '../assets/draw.ts'
import { stationPicture } from '../assets/stationPicture.ts'
import type { Feature } from './backEnds.ts'

const palettes = [
  ['#DCEAFF', '#B1D3FF', '#FFFFFF'],
  ['#FDF1C6', '#FAD961', '#F37427'],
  ['#FBE3D3', '#F8C9AB', '#F37427'],
  ['#DDF3EA', '#B4E3CF', '#F37427'],
  ['#DCEAFF', '#B1D3FF', '#F37427'],
] as const

/** What a picture shows, by the first word that its path holds. */
const objects: readonly [word: string, icon: string][] = [
  ['bike', 'bicycle'],
  ['espresso', 'espresso-machine'],
  ['dashcam', 'video-camera'],
  ['concert', 'music-notes'],
  ['bottle', 'beer-bottle'],
  ['phone_mount', 'device-mobile'],
  ['flashlight', 'flashlight'],
  ['backpack', 'backpack'],
  ['trees', 'tree'],
  ['coast', 'sailboat'],
  ['tools', 'toolbox'],
  ['wash', 'car-profile'],
  ['fuel', 'gas-pump'],
  ['e10', 'gas-pump'],
  ['mountains', 'mountains'],
  ['travel', 'airplane-tilt'],
  ['winter', 'snowflake'],
  ['january', 'calendar-star'],
  ['scratch', 'ticket'],
  ['ticket', 'ticket'],
  ['voucher', 'gift'],
  ['coffee', 'coffee'],
  ['mug', 'thermos-mug'],
  ['cup', 'coffee'],
  ['biscuit', 'cookie'],
  ['crown', 'crown'],
  ['points', 'coins'],
  ['double', 'coins'],
  ['landkost', 'fork-knife'],
  ['flowers', 'flower'],
  ['partners', 'storefront'],
  ['tiers/sport', 'trophy'],
  ['tiers', 'medal'],
  ['surveys', 'clipboard-text'],
  ['brands', 'car'],
]

function draw({ req, body }: Context) {
  const path = decodeURIComponent(req.path)
  const send = (picture: string) =>
    body(picture, 200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=86400' })
  if (path.includes('/stations/')) return send(stationPicture('day'))
  // One colour for each thing, so that its small and its large picture look alike.
  const at = objects.findIndex(([word]) => path.includes(word))
  const icon = objects[at]?.[1] ?? 'gift'
  const palette = palettes.at(at % palettes.length)!
  return send(cardPicture(icon, palette))
}

/** A picture for every file that no feature has drawn itself. */
export const pictures: Feature = ({ platform }) => {
  platform.get('/files/*', draw)
  platform.get('/me/files/*', draw)
}

/** Those at full addresses, such as the ones in the editors' pages. */
export const publicPicture = draw
