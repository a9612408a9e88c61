import { useNotifier, useWatch } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { chooseAvatar } from '@/features/mediaPicker/chooseAvatar'
import { photographAvatar, pickAvatarPhoto } from '@/features/mediaPicker/pickAvatarPhoto'
import { localFiles } from '@/platform/localFiles'
import { useOpenCheck } from '@/shared/router/page'
import { chatEditorProvider, type EditedChat } from './chatEditorProvider'
import { wordsFor } from './editTexts'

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

  const take = async (pick: typeof pickAvatarPhoto) => {
    const title = localized(wordsFor(editor.state.chat.type).crop)
    const photo = await chooseAvatar(pick, title, isOpen)
    if (!photo) return
    if (isOpen()) await editor.upload(photo)
    void localFiles.remove(photo.path)
  }

  const choices: PhotoChoice[] = [
    { label: localized(texts.camera), choose: () => void take(photographAvatar) },
    { label: localized(texts.album), choose: () => void take(pickAvatarPhoto) },
  ]
  if (hasPhoto) {
    const choose = () => editor.edit({ avatar: '' })
    choices.push({ label: localized(texts.remove), destructive: true, choose })
  }
  return choices
}

const texts = {
  camera: { zhCN: '拍照', zhTW: '拍照', en: 'Camera' },
  album: { zhCN: '相册', zhTW: '相簿', en: 'Album' },
  remove: { zhCN: '删除照片', zhTW: '刪除照片', en: 'Remove Photo' },
} satisfies Record<string, Texts>
