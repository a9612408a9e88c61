import { provider } from '@/core/container/provider'
import { startOfDay } from './days'
import { MINUTE_MS, minuteProvider } from './minuteProvider'

const dayOf = (minute: number) => startOfDay(new Date(minute * MINUTE_MS)).getTime()

/** The day that it is, for what says "today": it changes at midnight. */
export const todayProvider = provider((ref) => new Date(ref.watch(minuteProvider, dayOf)), {
  releaseAfter: 0,
})
