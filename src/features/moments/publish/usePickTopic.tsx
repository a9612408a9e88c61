import { useContainer } from '@/core/container/react'
import { momentProvider } from '@/domain/moments/momentProvider'
import { showSheet } from '@/shared/widgets/showDialog'
import { useWriting } from './Composing'
import { TopicPicker } from './TopicPicker'

export function usePickTopic(): () => Promise<void> {
  const container = useContainer()
  const { writing } = useWriting()
  return async () => {
    // The feed may never have been open.
    const feed = container.notifier(momentProvider)
    if (feed.state.hotTopics.length === 0) void feed.loadHotTopics()
    const topic = await showSheet<string>(<TopicPicker chosen={writing.state.written.topics} />)
    const { topics } = writing.state.written
    if (topic && !topics.includes(topic)) writing.choose({ topics: [...topics, topic] })
  }
}
