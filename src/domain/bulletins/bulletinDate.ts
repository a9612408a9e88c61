import { localDateTimeText } from '@/core/utils/dates'

/** Day and time to the second, in local time. */
export function bulletinDate(time: Date): string {
  return localDateTimeText(time).slice(0, 'yyyy-mm-dd hh:mm:ss'.length).replace('T', ' ')
}
