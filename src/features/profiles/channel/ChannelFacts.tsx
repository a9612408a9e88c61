import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { Chat } from '@/domain/chatService/models/Chat'
import { copyId } from '@/shared/utils/copyId'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'

/** What the channel is about and how others find it. */
export function ChannelFacts({ chat }: { chat: Chat | undefined }) {
  const publicId = chat?.username && `@${chat.username}`
  return (
    <PreferenceGroup inset>
      <PreferenceRow
        title={chat ? chat.description || text('no_description') : text('loading')}
        subtitle={text('description')}
      />
      {publicId && (
        <PreferenceRow
          title={publicId}
          titleColor="var(--form-accent)"
          subtitle={text('channel_id')}
          onTap={() => void copyId(publicId, localized(idCopied))}
        />
      )}
    </PreferenceGroup>
  )
}
const idCopied = { zhCN: '频道号已复制', zhTW: '頻道號已複製', en: 'Channel ID copied' }
