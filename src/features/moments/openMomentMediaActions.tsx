import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { Guard } from '@/core/utils/Guard'
import { favoriteMessagesProvider } from '@/domain/favorites/favoriteMessagesProvider'
import { mediaFile } from '@/domain/media/mediaFile'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { outboxProvider } from '@/domain/messages/outbox/outboxProvider'
import { copyFor } from '@/domain/messages/outbox/ownRow'
import { sendForAnswer } from '@/domain/messages/sending/sendForAnswer'
import { MOMENTS_NAME, momentMediaItem } from '@/domain/moments/momentMediaItem'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { pickForwardTarget } from '@/features/forwarding/pickForwardTarget'
import { saveToAlbum } from '@/platform/album'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import BookmarkIcon from '~icons/ic/outline-bookmark-border'
import SaveIcon from '~icons/ic/outline-file-download'
import ForwardIcon from '~icons/ic/outline-forward'

interface Media {
  readonly source: string
  readonly isVideo?: boolean
  readonly cover?: string | undefined
}

/** Offers to forward, save or keep a photo or video of a moment; settles when that is done. */
export async function openMomentMediaActions(
  container: Container,
  { source, isVideo = false, cover }: Media,
): Promise<void> {
  const account = container.read(accountProvider)
  if (!account) return
  const guard = new Guard(() => container.read(accountProvider) === account)
  const item = await momentMediaItem({ source, isVideo, cover })
  if (!item) return AppSnackBar.show(localized(texts.noAddress))
  const run = (work: Work, failed = texts.failed) =>
    work(container, item, guard).catch((error) => {
      console.debug('[Moment] Media action failed:', error)
      if (!guard.stale) AppSnackBar.show(localized(failed))
    })
  await showActionSheet({
    actions: [
      { icon: <ForwardIcon />, label: localized(texts.forward), onTap: () => run(forward) },
      {
        icon: <SaveIcon />,
        label: localized(isVideo ? texts.saveVideo : texts.savePhoto),
        onTap: () => run(save, texts.notSaved),
      },
      { icon: <BookmarkIcon />, label: localized(texts.keep), onTap: () => run(keep) },
    ],
  })
}

type Work = (container: Container, item: MessageItem, guard: Guard) => Promise<void>

const forward: Work = async (container, item, guard) => {
  const target = await pickForwardTarget({
    contents: [item],
    media: item.type === 'video' ? 'video' : 'photo',
  })
  if (!target || guard.stale) return
  const place = { chatId: target.id, userId: container.read(accountProvider) }
  const here = { outbox: container.read(outboxProvider), isActive: true }
  const outcome = await sendForAnswer(here, copyFor(place, item))
  if (guard.stale) return
  if (outcome === 'waits') AppSnackBar.show(text('sends_when_online'))
  else AppSnackBar.show(localized(outcome === 'sent' ? texts.forwarded : texts.notForwarded))
}

const save: Work = async (_, { mediaUrl = '', type }, guard) => {
  const file = await mediaFile(mediaUrl, { video: type === 'video' })
  if (guard.stale) return
  await saveToAlbum(file)
  if (!guard.stale) AppSnackBar.show(localized(texts.saved))
}

/** Never takes a favourite away. */
const keep: Work = async (container, item, guard) => {
  const favorites = container.notifier(favoriteMessagesProvider)
  const known = await favorites.loadFavorites()
  if (!known.some(({ messageId }) => messageId === item.id)) {
    await favorites.toggleFavorite(item, MOMENTS_NAME)
  }
  if (!guard.stale) AppSnackBar.show(localized(texts.kept))
}

const texts = {
  forward: { zhCN: '转发给朋友', zhTW: '轉發給朋友', en: 'Forward to a friend' },
  savePhoto: { zhCN: '保存图片', zhTW: '儲存圖片', en: 'Save image' },
  saveVideo: { zhCN: '保存视频', zhTW: '儲存影片', en: 'Save video' },
  keep: { zhCN: '收藏', zhTW: '收藏', en: 'Add to favorites' },
  noAddress: { zhCN: '媒体地址不可用', zhTW: '媒體位址不可用', en: 'Media unavailable' },
  notForwarded: {
    zhCN: '转发失败，请重试',
    zhTW: '轉發失敗，請重試',
    en: 'Could not forward. Please try again.',
  },
  forwarded: { zhCN: '已转发', zhTW: '已轉發', en: 'Forwarded' },
  saved: { zhCN: '已保存到相册', zhTW: '已儲存到相簿', en: 'Saved to album' },
  kept: { zhCN: '已收藏', zhTW: '已收藏', en: 'Added to favorites' },
  notSaved: {
    zhCN: '保存失败，请检查相册权限或网络',
    zhTW: '儲存失敗，請檢查相簿權限或網路',
    en: 'Could not save. Check the album permission or the network.',
  },
  failed: {
    zhCN: '操作失败，请重试',
    zhTW: '操作失敗，請重試',
    en: 'Action failed. Please try again.',
  },
}
