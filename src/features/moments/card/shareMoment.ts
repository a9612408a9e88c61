import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { Guard } from '@/core/utils/Guard'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { mediaFile } from '@/domain/media/mediaFile'
import { fetchVisibleMoment } from '@/domain/moments/fetchVisibleMoment'
import type { Moment } from '@/domain/moments/Moment'
import { momentUnavailable } from '@/domain/moments/momentUnavailable'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { copyText } from '@/platform/clipboard'
import {
  canShare,
  canShareFile,
  isShareLeft,
  isTapTooOld,
  openShareSheet,
  type Shared,
  saveToDevice,
} from '@/platform/share'
import { confirm } from '@/shared/widgets/DialogContent'

/** Hands a moment to other applications, if it still is what the user sees. */
export async function shareMoment(
  container: Container,
  moment: Moment,
  guard: Guard,
): Promise<void> {
  const fetchAgain = () => {
    const { user } = container.read(authServiceProvider)
    return fetchVisibleMoment(container.read(apiClientProvider), user, moment.id)
  }
  try {
    if (!isSame(await fetchAgain(), moment)) return guard.stale ? undefined : momentUnavailable()
    const files: File[] = []
    for (const source of moment.mediaUrls) {
      if (guard.stale) return
      files.push(await fileOf(moment, source, files.length + 1))
    }
    // Much can have happened while they came.
    const isUnchanged = files.length === 0 || isSame(await fetchAgain(), moment)
    if (guard.stale) return
    const words = [moment.userName, moment.content].map((part) => part.trim()).filter(Boolean)
    const isEmpty = files.length === 0 && !moment.content.trim()
    if (!isUnchanged || isEmpty) return momentUnavailable()
    await handOn({ text: words.join('\n') || undefined, ...(files.length > 0 && { files }) })
  } catch (error) {
    console.debug('[Moment] Not shared:', error)
    if (!guard.stale && !isShareLeft(error)) AppSnackBar.show(localized(failed))
  }
}

function isSame(now: Moment | undefined, { userId, content, mediaUrls }: Moment): boolean {
  return (
    now?.visibility === 'public' &&
    now.userId === userId &&
    now.content === content &&
    now.mediaUrls.join() === mediaUrls.join()
  )
}

async function fileOf({ contentType }: Moment, source: string, place: number): Promise<File> {
  const bytes = await mediaFile(source, { video: contentType === 'video' })
  const extension = /\.(\w{1,5})$/.exec(new URL(source).pathname)?.[1] ?? 'jpg'
  return new File([bytes], `${place}.${extension}`, { type: bytes.type })
}

async function handOn(shared: Shared): Promise<void> {
  const { text: words = '', files = [] } = shared
  if (files.length > 0 ? canShareFile(...files) : canShare()) return openSheet(shared)
  for (const file of files) saveToDevice(file, file.name)
  if (files.length === 0 && (await copyText(words))) AppSnackBar.show(text('copied'))
}

async function openSheet(shared: Shared): Promise<void> {
  try {
    await openShareSheet(shared)
  } catch (error) {
    if (!isTapTooOld(error)) throw error
    if (await confirm({ message: localized(ready), agree: text('share') })) {
      await openShareSheet(shared)
    }
  }
}

const failed = {
  zhCN: '分享失败，请稍后重试',
  zhTW: '分享失敗，請稍後再試',
  en: 'Could not share. Please try again.',
}
const ready = {
  zhCN: '动态已准备好，可以分享了。',
  zhTW: '動態已準備好，可以分享了。',
  en: 'The post is ready to share.',
}
