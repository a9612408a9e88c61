import { fill, localized } from '@/core/i18n/localized'
import { hapticTick } from '@/platform/haptics'
import { passFocusOn } from '@/shared/utils/passFocusOn'
import CloseIcon from '~icons/ic/round-close'
import styles from './ChosenTopics.module.css'
import { useWriting } from './Composing'

export function ChosenTopics() {
  const { writing, written, isBusy } = useWriting()
  const { topics } = written
  if (topics.length === 0) return null
  const remove = (topic: string) => {
    hapticTick('selection')
    writing.choose({ topics: topics.filter((other) => other !== topic) })
  }
  return (
    <ul className={styles.topics}>
      {topics.map((topic) => (
        <li key={topic} ref={passFocusOn} className={styles.topic}>
          <span className={styles.name}>#{topic}</span>
          <button
            type="button"
            aria-label={fill(localized(removeTopic), { topic })}
            disabled={isBusy}
            onClick={() => remove(topic)}
          >
            <CloseIcon />
          </button>
        </li>
      ))}
    </ul>
  )
}

const removeTopic = {
  zhCN: '移除话题 {topic}',
  zhTW: '移除話題 {topic}',
  en: 'Remove the topic {topic}',
}
