import { type FormEvent, useState } from 'react'
import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { hotTopicsProvider } from '@/domain/moments/publishing/hotTopicsProvider'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { PickList } from '@/shared/widgets/picking/PickList'
import { TextField } from '@/shared/widgets/TextField'
import CheckIcon from '~icons/ic/round-check'
import TopicIcon from '~icons/ic/round-tag'
import { SheetHeader } from './SheetHeader'
import styles from './TopicPicker.module.css'

/** Closes with a topic: one that many write about, or one of the user's own. */
export function TopicPicker({ chosen }: { chosen: readonly string[] }) {
  useLanguage()
  const close = useClose<string>()
  const { value: hotTopics = [] } = useWatch(hotTopicsProvider)
  const [typed, setTyped] = useState('')
  const topic = typed.replaceAll('#', '').trim()
  const submit = (event: FormEvent) => {
    event.preventDefault()
    if (topic) close(topic)
  }
  return (
    <div className={styles.sheet}>
      <SheetHeader title={localized({ zhCN: '添加话题', zhTW: '新增話題', en: 'Add topic' })} />
      <form className={styles.own} onSubmit={submit}>
        <TextField
          enterKeyHint="done"
          aria-label={localized(hint)}
          placeholder={localized(hint)}
          leading={<TopicIcon />}
          value={typed}
          onChange={setTyped}
          trailing={
            <Button type="submit" look="text" disabled={!topic}>
              {localized({ zhCN: '添加', zhTW: '新增', en: 'Add' })}
            </Button>
          }
        />
      </form>
      {hotTopics.length > 0 && (
        <PickList>
          <h3 className={styles.label}>
            {localized({ zhCN: '热门话题', zhTW: '熱門話題', en: 'Trending topics' })}
          </h3>
          {hotTopics.map((name) => (
            <button
              key={name}
              type="button"
              className={styles.topic}
              aria-pressed={chosen.includes(name)}
              onClick={() => close(name)}
            >
              <span className={styles.name}>#{name}</span>
              {chosen.includes(name) && <CheckIcon />}
            </button>
          ))}
        </PickList>
      )}
    </div>
  )
}

const hint = { zhCN: '输入话题', zhTW: '輸入話題', en: 'Enter a topic' }
