import theme from '../src/core/ui/theme/theme.json' with { type: 'json' }
import { themeCss } from '../src/core/ui/theme/themeCss.ts'
import { animations } from './catalogue/animations.ts'
import { firstIcons } from './catalogue/firstIcons.ts'
import { icons } from './catalogue/icons.ts'
import { type PictureName, pictureSizes } from './catalogue/pictureSizes.ts'
import { pictures } from './catalogue/pictures.ts'
import { dark, light, ring, svg } from './draw.ts'
import { icon } from './icons.ts'
import { mapStyles } from './mapStyle.ts'

const sprite = (entries: [string, string][]) =>
  `<svg xmlns="http://www.w3.org/2000/svg">${entries
    .map(([name, source]) => `<symbol id="${name}" viewBox="0 0 256 256">${icon(source)}</symbol>`)
    .join('')}</svg>`

/** Every file of the catalogue, by its path. */
export function drawFiles() {
  const files = new Map<string, string>()
  files.set('theme.css', themeCss(theme))
  files.set('favicon.svg', svg(32, 32, ring(16, 16, 15, light.accent)))
  files.set('icons/first.svg', sprite(Object.entries(firstIcons)))
  files.set('icons/others.svg', sprite(Object.entries(icons).filter(([name]) => !Object.hasOwn(firstIcons, name))))
  for (const [name, draw] of Object.entries(pictures)) {
    const [width, height] = pictureSizes[name as PictureName]
    files.set(`pictures/${name}.svg`, svg(width, height, draw(light, width, height)))
    files.set(`pictures/${name}_dark.svg`, svg(width, height, draw(dark, width, height)))
  }
  for (const [name, draw] of Object.entries(animations)) {
    files.set(`animations/${name}.json`, draw(light))
    files.set(`animations/${name}_dark.json`, draw(dark))
  }
  for (const [theme, style] of Object.entries(mapStyles))
    files.set(`map/maps_style_${theme}.json`, JSON.stringify(style))
  return files
}
