import { useNotifier, useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { RoundTick } from '@/shared/widgets/RoundTick'
import { chatEditorProvider, type EditedChat } from './chatEditorProvider'
import styles from './edit.module.css'

/** Whether everybody can find a channel and subscribe to it. */
export function ChannelType({ edited }: { edited: EditedChat }) {
  const editor = useNotifier(chatEditorProvider(edited))
  const { profile, sending } = useWatch(chatEditorProvider(edited))
  return kinds.map(({ isPublic, title, subtitle }) => (
    <label key={title.en} className={styles.option}>
      <span className={styles.words}>
        <span>{localized(title)}</span>
        <span className={styles.subtitle}>{localized(subtitle)}</span>
      </span>
      <RoundTick
        type="radio"
        name="channelType"
        checked={profile.isPublic === isPublic}
        disabled={sending !== undefined}
        onChange={() => editor.edit({ isPublic })}
      />
    </label>
  ))
}

const kinds = [
  {
    isPublic: true,
    title: { zhCN: '公开频道', zhTW: '公開頻道', en: 'Public channel' },
    subtitle: {
      zhCN: '任何人都可以搜索并订阅此频道',
      zhTW: '任何人都可以搜尋並訂閱此頻道',
      en: 'Anyone can search and subscribe.',
    },
  },
  {
    isPublic: false,
    title: { zhCN: '私密频道', zhTW: '私密頻道', en: 'Private channel' },
    subtitle: {
      zhCN: '只有被邀请才能订阅，不可被搜索',
      zhTW: '只有被邀請才能訂閱，無法被搜尋',
      en: 'Invite only. Does not appear in search.',
    },
  },
]
