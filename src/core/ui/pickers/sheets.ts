import { sheet } from '../../navigation/route'

export interface DatePickerSheetArgs {
  /** Stands above until a day is chosen. */
  title?: string
  clearable?: boolean
  initialDate?: Date | null
  firstDate?: Date
  lastDate?: Date
}

export interface CommentsPickerSheetArguments {
  title?: string
  initialText?: string
}

export interface CropPhotoArguments {
  photo: Blob
  /** Of the answer, in pixels at most. */
  side: number
}

/** Answers the part of the photo that the member has chosen. */
export const cropPhoto = sheet<CropPhotoArguments, File>('cropPhoto', { draggable: false })

// All answer null when the member took the choice back, and nothing when he left it as it was.
export const datePicker = sheet<DatePickerSheetArgs, Date | null>('datePicker', { draggable: false })
export const dateTimePicker = sheet<DatePickerSheetArgs, Date | null>('dateTimePicker', { draggable: false })
export const commentsPicker = sheet<CommentsPickerSheetArguments, string | null>('commentsPicker')

/** Answers what the member has typed of a code that can't be scanned. */
export const codeEntry = sheet<void, string>('codeEntry')
