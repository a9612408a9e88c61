import type { ChangeEvent } from 'react'
import { withinLimit } from '@/shared/utils/characterLimit'

interface Text {
  value: string
  onChange: (value: string) => void
  /** In characters as a reader counts them. */
  limit: number | undefined
}

/** What a field needs that takes no more than so many characters. */
export function limitedText({ value, onChange, limit }: Text) {
  const take = (text: string) => onChange(withinLimit(text, { limit, before: value }))
  return {
    value,
    onChange: (event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) => {
      // What is being composed is no text yet: Chinese is written with more letters than it has.
      const isComposing = (event.nativeEvent as InputEvent).isComposing
      if (isComposing) onChange(event.target.value)
      else take(event.target.value)
    },
    onCompositionEnd: () => take(value),
  }
}
