import { useWatch } from '@/core/container/react'
import { hotTopicsProvider } from '@/domain/moments/publishing/hotTopicsProvider'
import { showSheet } from '@/shared/widgets/showDialog'
import { useWriting } from './Composing'
import { TopicPicker } from './TopicPicker'

export function usePickTopic(): () => Promise<void> {
  const { writing } = useWriting()
  // They are there by the time the sheet opens.
  useWatch(hotTopicsProvider)
  return async () => {
    const topic = await showSheet<string>(<TopicPicker chosen={writing.state.written.topics} />)
    const { topics } = writing.state.written
    if (topic && !topics.includes(topic)) writing.choose({ topics: [...topics, topic] })
  }
}
