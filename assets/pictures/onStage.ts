import { type Colours, drop, leftOf, object, stage } from '../draw.ts'

/** Draws a picture of the catalogue into its natural size. */
export type Drawing = (colours: Colours, width: number, height: number) => string

/** Three tiny drops outside of a stage. */
export const splashes = (colours: Colours, x: number, y: number, r: number) => {
  const unit = r / 103
  return (
    drop(x - r - 2 * unit, y + r * 0.52, 6 * unit, colours.accent) +
    drop(x + r + 8 * unit, y + r * 0.1, 4.5 * unit, colours.tone) +
    drop(x - r * 0.82, y - r * 0.95, 4.5 * unit, colours.tone)
  )
}

/** For a stage where something else stands in its place. */
export const withoutSun = (colours: Colours): Colours => ({ ...colours, sun: colours.stage })

/** The usual picture: an object on the stage, and at its foot a smaller one in the accent's colour. */
export const onStage =
  (name: string, accent?: string, { tone = '', turned = 0, inside = (_: Colours): string => '' } = {}): Drawing =>
  (colours, width, height) => {
    const [x, y, box] = [width / 2, height / 2, Math.min(width, height)]
    const [r, size] = [box * 0.42, box * 0.537]
    return (
      stage(colours, { x, y, r, inside: inside(colours) }) +
      object(name, colours, { x: x - size / 2, y: y - size * 0.455, size, turned, tone: tone || colours.tone }) +
      (accent
        ? object(accent, colours, {
            x: x + size * 0.24,
            y: y + size * 0.12,
            size: size * 0.46,
            tone: colours.accent,
          })
        : '') +
      splashes(colours, x, y, r)
    )
  }

/** For sizes where a landscape would be crumbs: the drop and one object. */
export const badge =
  (name: string, tone: keyof Colours = 'tone'): Drawing =>
  (colours, width, height) => {
    const box = Math.min(width, height)
    const size = box * 0.68
    return (
      drop(width / 2, height / 2, box * 0.47, colours.stage) +
      object(name, colours, { x: (width - size) / 2, y: (height - size) / 2, size, tone: colours[tone] })
    )
  }

/** An object without a stage, for a place that is small already. It stands over a text, and begins where that does. */
export const alone =
  (name: string): Drawing =>
  (colours, _, height) => {
    const size = height + 2
    return object(name, colours, { x: 1.5 - leftOf(name) * size, y: -1, size, tone: colours.accent, weight: '' })
  }
