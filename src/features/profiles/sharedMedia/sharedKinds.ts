import type { ComponentType } from 'react'
import type { TextKey } from '@/core/i18n/texts'
import type { ChatMediaKind } from '@/domain/chatService/models/ChatMediaCounts'
import FileIcon from '~icons/ic/outline-folder'
import LinkIcon from '~icons/ic/outline-link'
import VoiceIcon from '~icons/ic/outline-mic'
import MediaIcon from '~icons/ic/outline-photo-library'

interface SharedKind {
  readonly title: TextKey
  readonly Icon: ComponentType
}

/** In the order in which profiles list them. */
export const sharedKinds: Record<ChatMediaKind, SharedKind> = {
  media: { title: 'photos_and_videos', Icon: MediaIcon },
  link: { title: 'shared_links', Icon: LinkIcon },
  file: { title: 'files', Icon: FileIcon },
  voice: { title: 'voice_messages', Icon: VoiceIcon },
}
