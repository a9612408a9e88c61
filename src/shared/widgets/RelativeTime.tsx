import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { minuteProvider } from '@/core/utils/minuteProvider'

interface Props {
  time: Date | undefined
  /** As of now. */
  words: (time: Date) => string
  className?: string | undefined
}

/** When something was, in words that change while one looks at them: "just now", "yesterday". */
export function RelativeTime({ time, words, className }: Props) {
  useLanguage()
  useWatch(minuteProvider)
  if (!time) return null
  return (
    <time className={className} dateTime={time.toISOString()}>
      {words(time)}
    </time>
  )
}
