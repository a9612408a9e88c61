import { localDateTimeText } from '@/core/utils/dates'

/** Such as 2026-12-30 08:05, in the user's own time. */
export const paymentTime = (time: Date): string =>
  localDateTimeText(time).slice(0, 16).replace('T', ' ')
