import type { Container } from '@/core/container/Container'
import { localized } from '@/core/i18n/localized'
import type { Guard } from '@/core/utils/Guard'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import type { FriendOfViewer } from '@/domain/moments/friendMomentsProvider'
import { saveTimelineCover } from '@/domain/moments/saveTimelineCover'
import { type TimelineCover, timelineCoverProvider } from '@/domain/moments/timelineCoverProvider'
import { pickAvatarPhoto } from '@/features/mediaPicker/pickAvatarPhoto'
import { drawPng } from '@/platform/drawPng'
import { cropTimelineCover } from '@/shared/widgets/crop/cropTimelineCover'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import { showDialog } from '@/shared/widgets/showDialog'
import { CoverPreview } from './CoverPreview'

/** In pixels. */
const MAX_PHOTO_SIDE = 3072
const COVER_WIDTH = 1280

/** Lets the user choose another cover, or the default one. Fails when the server has not taken it. */
export async function changeCover(
  container: Container,
  owner: FriendOfViewer,
  { version, picture: present }: TimelineCover,
  guard: Guard,
): Promise<void> {
  const choice = await showActionSheet<'choose' | 'restore'>({
    actions: [
      { label: localized(texts.choose), onTap: () => 'choose' },
      ...(present ? [{ label: localized(texts.restore), onTap: () => 'restore' as const }] : []),
    ],
  })
  if (!choice || guard.stale) return
  const picture = choice === 'choose' ? await choosePicture(guard) : undefined
  if (guard.stale || (choice === 'choose' && !picture)) return
  const isAgreed = await showDialog<boolean>(<CoverPreview picture={picture} />)
  if (!isAgreed || guard.stale) return
  const api = container.read(apiClientProvider)
  const isSaved = await saveTimelineCover(api, { owner: owner.viewer, version, picture })
  container.invalidate(timelineCoverProvider(owner))
  if (!isSaved) throw new Error('The cover was not saved')
}

async function choosePicture(guard: Guard): Promise<Blob | undefined> {
  const photo = await pickAvatarPhoto(MAX_PHOTO_SIDE)
  if (!photo || guard.stale) return undefined
  const cropped = await cropTimelineCover(await photo.blob(), localized(texts.crop))
  return cropped && drawPng(cropped, COVER_WIDTH)
}

const texts = {
  choose: { zhCN: '选择封面', zhTW: '選擇封面', en: 'Choose cover' },
  restore: { zhCN: '恢复默认封面', zhTW: '恢復預設封面', en: 'Restore default' },
  crop: { zhCN: '裁剪封面', zhTW: '裁剪封面', en: 'Crop cover' },
}
