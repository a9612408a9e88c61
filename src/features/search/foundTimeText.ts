import { clockText } from '@/core/utils/clockText'
import { isSameDay } from '@/core/utils/days'

/** When a message was written: "09:05" today, else "3/7". */
export const foundTimeText = (time: Date, now = new Date()): string =>
  isSameDay(time, now) ? clockText(time) : `${time.getMonth() + 1}/${time.getDate()}`
