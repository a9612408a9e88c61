import { useRef } from 'react'
import { Virtualizer } from 'virtua'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import type { ChatMediaItem } from '@/domain/chatService/models/ChatMediaItem'
import { FormPage } from '@/shared/widgets/FormPage'
import { ListEnd } from '@/shared/widgets/ListEnd'
import { ErrorState, LoadingState, MobileStatusView } from '@/shared/widgets/MobileStatusView'
import { useVoiceOwner } from '@/shared/widgets/voice/useVoiceOwner'
import { FileRow } from './sharedMedia/FileRow'
import { LinkRow, linksOf } from './sharedMedia/LinkRow'
import { MEDIA_PER_ROW, MediaRow } from './sharedMedia/MediaRow'
import { sharedKinds } from './sharedMedia/sharedKinds'
import { type SharedMediaList, sharedMediaProvider } from './sharedMedia/sharedMediaProvider'
import { VoiceRow } from './sharedMedia/VoiceRow'

/** Everything of one kind that was shared in a conversation. */
export function SharedMediaPage({ list }: { list: SharedMediaList }) {
  useLanguage()
  const scroller = useRef<HTMLDivElement>(null)
  const media = useNotifier(sharedMediaProvider(list))
  const { items, status, reason, hasMore } = useWatch(sharedMediaProvider(list))
  const ownerId = useVoiceOwner()
  const { title, Icon } = sharedKinds[list.kind]
  const loadMore = () => void media.loadMore()
  const rows = rowsOf(list.kind, items, ownerId)
  return (
    <FormPage title={text(title)} scroller={scroller}>
      <Virtualizer scrollRef={scroller}>{rows}</Virtualizer>
      {items.length > 0 && hasMore && <ListEnd status={status} onReach={loadMore} />}
      {items.length === 0 && status === 'loading' && <LoadingState />}
      {items.length === 0 && status === 'failed' && (
        <ErrorState message={localizeServerMessage(reason)} onRetry={loadMore} />
      )}
      {rows.length === 0 && !hasMore && (
        <MobileStatusView
          icon={<Icon />}
          message={fill(localized(nothing), { kind: text(title) })}
        />
      )}
    </FormPage>
  )
}

function rowsOf(kind: SharedMediaList['kind'], items: readonly ChatMediaItem[], ownerId: string) {
  if (kind === 'media') {
    const rows = Array.from({ length: Math.ceil(items.length / MEDIA_PER_ROW) }, (_, row) =>
      items.slice(row * MEDIA_PER_ROW, (row + 1) * MEDIA_PER_ROW),
    )
    return rows.map((row) => <MediaRow key={row[0]?.id} items={row} />)
  }
  if (kind === 'link') {
    const withLinks = items.filter((item) => linksOf(item).length > 0)
    return withLinks.map((item) => <LinkRow key={item.id} item={item} />)
  }
  if (kind === 'file') return items.map((item) => <FileRow key={item.id} item={item} />)
  return items.map((item) => <VoiceRow key={item.id} item={item} ownerId={ownerId} />)
}

const nothing = { zhCN: '暂无{kind}', zhTW: '暫無{kind}', en: 'No {kind}' }
