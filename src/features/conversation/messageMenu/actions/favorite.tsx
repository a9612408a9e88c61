import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { favoriteMessagesProvider } from '@/domain/favorites/favoriteMessagesProvider'
import BookmarkIcon from '~icons/ic/round-bookmark-border'
import type { MessageAction, MessagePlace } from '../MessageAction'
import { canBePassedOn } from '../messageRules'
import { conversationOf } from '../placeParts'

/** Keeps the message, or lets it go when it is kept already. */
export const favorite: MessageAction = {
  icon: <BookmarkIcon />,
  label: () => text('favorite'),
  isOffered: canBePassedOn,
  run: async (message, place) => {
    const guard = conversationOf(place).captureChat()
    const favorites = place.container.notifier(favoriteMessagesProvider)
    try {
      const isKept = await favorites.toggleFavorite(message, nameOf(place))
      if (!guard.stale) AppSnackBar.success(localized(isKept ? kept : letGo))
    } catch (error) {
      console.debug('[Favorites] Not changed:', error)
      if (!guard.stale) AppSnackBar.error(localized(failed))
    }
  },
}

function nameOf({ chatId, name, container }: MessagePlace): string {
  const known = container.read(chatDetailProvider(chatId)).value?.name?.trim() || name.trim()
  return known || localized({ zhCN: '当前会话', zhTW: '目前會話', en: 'Current Chat' })
}

const kept = {
  zhCN: '收藏成功，可在收藏里查看',
  zhTW: '收藏成功，可在收藏中查看',
  en: 'Added to favorites. You can view it in Favorites.',
}

const letGo = { zhCN: '已取消收藏', zhTW: '已取消收藏', en: 'Removed from favorites' }

const failed = { zhCN: '操作失败', zhTW: '操作失敗', en: 'Action failed' }
