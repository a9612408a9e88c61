import { useEffect, useEffectEvent, useRef } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { scrollerOf } from '../utils/scrollerOf'
import { Button } from './Button'
import styles from './ListEnd.module.css'
import { Spinner } from './Spinner'
import { watchNearness } from './timeline/watchNearness'

interface Props {
  status: 'ready' | 'loading' | 'failed'
  /** Loads the next part of the list. */
  onReach: () => void
}

/** The end of a list that has more: it asks for it whenever it is near the view; after a failure the user does. */
export function ListEnd({ status, onReach }: Props) {
  useLanguage()
  const end = useRef<HTMLDivElement>(null)
  const reach = useEffectEvent(onReach)
  useEffect(() => {
    const scroller = end.current && scrollerOf(end.current)
    if (status !== 'ready' || !end.current || !scroller) return
    return watchNearness(scroller, end.current, ({ isIntersecting }) => {
      if (isIntersecting) reach()
    })
  }, [status])
  return (
    <div ref={end} className={styles.end}>
      {status === 'failed' ? (
        <Button look="text" onClick={onReach}>
          {`${text('loading_failed')} · ${text('retry')}`}
        </Button>
      ) : (
        <Spinner />
      )}
    </div>
  )
}
