import { formatDate, formatTime } from '../../core/format/dates'

/** "09:15, 30.12.2026" */
export const sentAt = (date: Date) => `${formatTime(date)}, ${formatDate(date)}`
