import { t } from '../translations/texts'
import { formatNumber } from './numbers'

/** In milliseconds: "1 Tag 2 Stunden 5 Minuten". Less than a minute counts as one. */
export function formatDurationText(duration: number) {
  const minutes = Math.floor(duration / 60_000)
  const parts = [
    ['days', Math.floor(minutes / 1440)],
    ['hours', Math.floor(minutes / 60) % 24],
    ['minutes', minutes < 1 ? 1 : minutes % 60],
  ] as const
  return parts
    .filter(([, count]) => count > 0)
    .map(([unit, count]) => `${formatNumber(count)} ${t(`core.formatters.duration.${unit}`, { count })}`)
    .join(' ')
}
