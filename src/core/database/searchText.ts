import { made, optional, text } from './fields'

/** Accented letters become their base letters. */
const removeDiacritics = (text: string) => text.normalize('NFD').replace(/[\u0300-\u036f]/g, '')

/** What a search compares: the typed text and the records' texts both go through here. */
export const foldText = (text: string) => removeDiacritics(text.toLowerCase())

const valueAt = (record: unknown, path: string) =>
  path.split('.').reduce<unknown>((value, key) => (value as Record<string, unknown> | null)?.[key], record)

interface Options {
  /** null instead of an empty text. */
  orNull?: true
  /** The last field is HTML: its tags go. */
  html?: true
}

/** The text in which a record is found, of these of its fields. A dot leads into an inner record. */
export const searchText = (paths: readonly string[], { orNull, html }: Options = {}) =>
  made(optional(text()), (record: object) => {
    const texts = paths.map((path) => valueAt(record, path)).map((value) => (value ? String(value) : ''))
    if (html) texts.push(withoutTags(texts.pop() ?? ''))
    const found = texts.filter(Boolean).join(' ')
    return found || !orNull ? foldText(found) : null
  })

const withoutTags = (html: string) => html.replace(/<[^>]*>/g, '')
