import { type Colours, coupons, error, placeholder } from './draw.ts'

/** Icons of one colour, by the name under which views ask for them. */
export const icons: Readonly<Record<string, string>> = {
  'core/back_icon': 'caret-left-bold',
  'core/calendar_icon': 'calendar-blank',
  'core/close_icon': 'x-bold',
  'core/information_icon': 'info',
  'core/reload': 'arrow-clockwise-bold',
  'ext/check_small': 'check-bold',
}

/** Larger pictures: each is made for the light and for the dark theme. */
export const pictures: Readonly<Record<string, (colours: Colours) => string>> = {
  'core/error_large': error,
  'core/placeholder_small': placeholder,
  'ext/coupons_empty_large': coupons,
}
