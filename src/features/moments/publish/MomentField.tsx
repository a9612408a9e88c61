import { useEffect, useLayoutEffect, useRef } from 'react'
import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { momentPublisherProvider } from '@/domain/moments/publishing/momentPublisherProvider'
import { ComposerField } from '@/shared/widgets/writing/ComposerField'
import { useComposing, useWriting } from './Composing'
import styles from './MomentField.module.css'

/** The text belongs to the element; the box around it holds a copy, which makes it grow. */
export function MomentField() {
  const { kind, field, isEmojiOpen, showEmoji } = useComposing()
  const { writing, written } = useWriting()
  /** What is typed now would be lost. */
  const isOnItsWay = useWatch(momentPublisherProvider(kind), (step) => step?.name === 'publishing')
  const element = useRef<HTMLTextAreaElement>(null)

  useLayoutEffect(() => {
    if (element.current) field.current = new ComposerField(element.current)
    return () => {
      field.current = undefined
    }
  }, [field])
  useLayoutEffect(() => field.current?.show(written.text), [field, written.text])
  useEffect(() => {
    if (isEmojiOpen) element.current?.scrollIntoView({ block: 'end' })
  }, [isEmojiOpen])

  return (
    <div className={styles.box} data-text={written.text}>
      <textarea
        ref={element}
        className={styles.field}
        rows={2}
        readOnly={isOnItsWay}
        placeholder={localized(hint)}
        aria-label={localized(hint)}
        autoCapitalize="sentences"
        onInput={({ currentTarget }) => writing.write(currentTarget.value)}
        onFocus={() => showEmoji(false)}
      />
    </div>
  )
}

const hint = { zhCN: '这一刻的想法...', zhTW: '這一刻的想法...', en: 'What’s on your mind?' }
