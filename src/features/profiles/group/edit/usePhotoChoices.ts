import { useNotifier, useWatch } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { ImageCompressUtil } from '@/core/utils/ImageCompressUtil'
import { pickAvatarPhoto } from '@/features/mediaPicker/pickAvatarPhoto'
import { type LocalFile, localFiles } from '@/platform/localFiles'
import { pickFiles } from '@/platform/pickFiles'
import { useOpenCheck } from '@/shared/router/page'
import { showAvatarCropDialog } from '@/shared/widgets/crop/showAvatarCropDialog'
import { chatEditorProvider, type EditedChat } from './chatEditorProvider'
import { wordsFor } from './editTexts'

/** Pixels: neither side is longer. */
const MAX_SIDE = 1200
const QUALITY = 0.85

export interface PhotoChoice {
  readonly label: string
  readonly destructive?: boolean
  readonly choose: () => void
}

/** The ways to another picture, or to none. */
export function usePhotoChoices(edited: EditedChat): readonly PhotoChoice[] {
  const editor = useNotifier(chatEditorProvider(edited))
  const hasPhoto = useWatch(chatEditorProvider(edited), ({ profile }) => profile.avatar !== '')
  const isOpen = useOpenCheck()

  const take = async (pick: () => Promise<LocalFile | undefined>) => {
    const picked = await pick()
    if (!picked) return
    const title = localized(wordsFor(editor.state.chat.type).crop)
    const path = isOpen() ? await showAvatarCropDialog(picked.path, title) : undefined
    void localFiles.remove(picked.path)
    const cropped = path && (await localFiles.open(path))
    if (!cropped) return
    if (isOpen()) await editor.upload(cropped)
    void localFiles.remove(cropped.path)
  }

  const choices: PhotoChoice[] = [
    { label: localized(texts.camera), choose: () => void take(photograph) },
    { label: localized(texts.album), choose: () => void take(() => pickAvatarPhoto(MAX_SIDE)) },
  ]
  if (hasPhoto) {
    const choose = () => editor.edit({ avatar: '' })
    choices.push({ label: localized(texts.remove), destructive: true, choose })
  }
  return choices
}

async function photograph(): Promise<LocalFile | undefined> {
  const [photo] = await pickFiles({ accept: 'image/*', camera: 'environment' })
  return photo && ImageCompressUtil.limitSides(photo, MAX_SIDE, QUALITY)
}

const texts = {
  camera: { zhCN: '拍照', zhTW: '拍照', en: 'Camera' },
  album: { zhCN: '相册', zhTW: '相簿', en: 'Album' },
  remove: { zhCN: '删除照片', zhTW: '刪除照片', en: 'Remove Photo' },
} satisfies Record<string, Texts>
