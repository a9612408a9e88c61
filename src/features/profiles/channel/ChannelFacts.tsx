import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { Chat } from '@/domain/chatService/models/Chat'
import { InfoSection } from '@/shared/widgets/conversationForm/InfoSection'
import { copyId } from '../copyId'
import { InfoValueCell } from '../parts/InfoValueCell'

/** What the channel is about and how others find it. */
export function ChannelFacts({ chat }: { chat: Chat | undefined }) {
  const publicId = chat?.username && `@${chat.username}`
  return (
    <InfoSection inset>
      <InfoValueCell
        value={chat ? chat.description || text('no_description') : text('loading')}
        label={text('description')}
      />
      {publicId && (
        <InfoValueCell
          value={publicId}
          valueColor="var(--form-accent)"
          label={localized(idLabel)}
          onTap={() => void copyId(publicId, idCopied)}
        />
      )}
    </InfoSection>
  )
}

const idLabel = { zhCN: '频道号', zhTW: '頻道號', en: 'Channel ID' }
const idCopied = { zhCN: '频道号已复制', zhTW: '頻道號已複製', en: 'Channel ID copied' }
