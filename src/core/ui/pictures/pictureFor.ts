import { type PictureName, pictureSizes } from '../../../../assets/catalogue/pictureSizes'

/** The picture drawn for a language, such as `walkthrough/step_1_en`, where there is one. */
export function pictureFor(name: PictureName, language: string, drawn: object = pictureSizes) {
  const own = `${name}_${language}`
  return Object.hasOwn(drawn, own) ? own : name
}
