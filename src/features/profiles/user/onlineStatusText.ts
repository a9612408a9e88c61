import { AppLanguage } from '@/core/i18n/AppLanguage'
import { currentLanguage } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { elapsedSince } from '@/core/utils/elapsedSince'
import type { UserPresence } from '@/domain/presence/UserPresence'

const DAYS_REMEMBERED = 7

/** Whether somebody is here, or since when they are not. */
export function onlineStatusText({ isOnline, lastSeen }: UserPresence): string {
  if (isOnline) return text('online')
  if (!lastSeen) return text('offline')
  const { unit, count } = elapsedSince(lastSeen)
  if (unit === 'moments') return phrase(text('just_now'))
  if (unit === 'minutes') return phrase(count, text('minutes_ago'))
  if (unit === 'hours') return phrase(count, text('hours_ago'))
  return count < DAYS_REMEMBERED ? phrase(count, text('days_ago')) : text('long_time_ago')
}

const phrase = (...words: (string | number)[]) =>
  [...words, text('online')].join(currentLanguage() === AppLanguage.en ? ' ' : '')
