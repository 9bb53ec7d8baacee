import { crc32, deflateSync } from 'node:zlib'
import { Resvg } from '@resvg/resvg-js'
import { drop, light, ring, svg } from './draw.ts'
import { logo } from './lettering.ts'

const ground = light.line
const paler = '#1F5DB8'
const blue = `<path d="M0 0h108v108H0Z" fill="${ground}"/>`
const mark = (r: number) => ring(54, 54, r, light.accent)
/** The icon for phones that leave its shape to us. */
const shaped = (shape: string) =>
  svg(108, 108, `<clipPath id="edge">${shape}</clipPath><g clip-path="url(#edge)">${blue}${mark(30)}</g>`)

function splash(width: number, height: number) {
  const [x, y, side] = [width / 2, height / 2, Math.min(width, height)]
  // A square one is for every phone: its sides are cut off.
  const scale = (side * (width === height ? 0.3 : 0.56)) / 120
  return `<path d="M0 0h${width}v${height}H0Z" fill="${ground}"/>${drop(x, y, side * (width === height ? 0.26 : 0.46), paler)}<g transform="translate(${x - 60 * scale} ${y - 18 * scale}) scale(${scale})">${logo('#FFFFFF', light.accent)}</g>`
}

const draw = (drawing: string, width: number) => new Resvg(drawing, { fitTo: { mode: 'width', value: width } }).render()

/** A picture without transparency: the App Store takes no other. */
function opaquePng(drawing: string, size: number) {
  const { width, height, pixels } = draw(drawing, size)
  const rows = Buffer.alloc(height * (1 + width * 3))
  for (let y = 0, to = 0, from = 0; y < height; y++) {
    rows[to++] = 0
    for (let x = 0; x < width; x++, from += 4) for (let part = 0; part < 3; part++) rows[to++] = pixels[from + part]!
  }
  const chunk = (type: string, content: Buffer) => {
    const body = Buffer.concat([Buffer.from(type), content])
    const [length, sum] = [Buffer.alloc(4), Buffer.alloc(4)]
    length.writeUInt32BE(content.length)
    sum.writeUInt32BE(crc32(body))
    return Buffer.concat([length, body, sum])
  }
  const head = Buffer.from([0, 0, 0, 0, 0, 0, 0, 0, 8, 2, 0, 0, 0])
  head.writeUInt32BE(width)
  head.writeUInt32BE(height, 4)
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', head),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

const densities = { mdpi: 1, hdpi: 1.5, xhdpi: 2, xxhdpi: 3, xxxhdpi: 4 }
const androidSplash = {
  mdpi: [320, 480],
  hdpi: [480, 800],
  xhdpi: [720, 1280],
  xxhdpi: [960, 1600],
  xxxhdpi: [1280, 1920],
}

/**
 * App icon, start picture and the icon of notifications, by their paths in the projects that Capacitor makes. They
 * take the place of its own.
 */
export function drawNativeFiles() {
  const files = new Map<string, Buffer>()
  const android = (path: string, content: Buffer) => files.set(`android/app/src/main/res/${path}`, content)
  const square = shaped('<rect x="5" y="5" width="98" height="98" rx="20"/>')
  const round = shaped('<circle cx="54" cy="54" r="50"/>')
  const white = svg(24, 24, ring(12, 12, 10, '#FFFFFF'))
  for (const [density, scale] of Object.entries(densities)) {
    android(`mipmap-${density}/ic_launcher.png`, draw(square, 48 * scale).asPng())
    android(`mipmap-${density}/ic_launcher_round.png`, draw(round, 48 * scale).asPng())
    // Of this one the phone cuts off 18 on each side, or more.
    android(`mipmap-${density}/ic_launcher_foreground.png`, draw(svg(108, 108, mark(22)), 108 * scale).asPng())
    android(`drawable-${density}/ic_notification.png`, draw(white, 24 * scale).asPng())
  }
  for (const [density, [short = 0, long = 0]] of Object.entries(androidSplash)) {
    android(`drawable-port-${density}/splash.png`, opaquePng(svg(short, long, splash(short, long)), short))
    android(`drawable-land-${density}/splash.png`, opaquePng(svg(long, short, splash(long, short)), long))
  }
  android('drawable/splash.png', opaquePng(svg(480, 320, splash(480, 320)), 480))
  android(
    'values/ic_launcher_background.xml',
    Buffer.from(
      `<?xml version="1.0" encoding="utf-8"?>\n<resources>\n    <color name="ic_launcher_background">${ground}</color>\n</resources>\n`,
    ),
  )
  const ios = 'ios/App/App/Assets.xcassets'
  files.set(
    `${ios}/AppIcon.appiconset/AppIcon-512@2x.png`,
    opaquePng(svg(108, 108, blue + drop(54, 54, 44, paler) + mark(28)), 1024),
  )
  const start = opaquePng(svg(2732, 2732, splash(2732, 2732)), 2732)
  for (const copy of ['', '-1', '-2']) files.set(`${ios}/Splash.imageset/splash-2732x2732${copy}.png`, start)
  return files
}
