import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { uploadServiceProvider } from '@/domain/media/uploadServiceProvider'
import { setOwnPhoto } from '@/domain/people/setOwnPhoto'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { chooseAvatar } from '@/features/mediaPicker/chooseAvatar'
import { photographAvatar, pickAvatarPhoto } from '@/features/mediaPicker/pickAvatarPhoto'
import { localFiles } from '@/platform/localFiles'
import { useOpenCheck } from '@/shared/router/page'
import { type MobileAction, showActionSheet } from '@/shared/widgets/MobileActionSheet'
import { confirmSetting } from '@/shared/widgets/rows/confirmSetting'

/** Lets the user photograph, choose or remove the picture by which others know them. */
export function useEditAvatar(): { edit: () => void; isChanging: boolean } {
  const container = useContainer()
  const isOpen = useOpenCheck()
  const [isChanging, setChanging] = useState(false)
  const auth = container.notifier(authServiceProvider)

  const replace = async (pick: typeof photographAvatar) => {
    const photo = await chooseAvatar(pick, text('crop_avatar'), isOpen)
    if (!photo) return
    setChanging(true)
    const uploads = container.read(uploadServiceProvider)
    const failed = await setOwnPhoto(photo, { auth, uploads })
    setChanging(false)
    void localFiles.remove(photo.path)
    if (failed === 'upload') AppSnackBar.error(text('upload_avatar_failed'))
    if (failed === 'change') AppSnackBar.error(localized(texts.failed))
  }

  const remove = async (avatar: string) => {
    const isAgreed = await confirmSetting({
      title: text('delete_photo'),
      message: localized(texts.question),
      confirmLabel: text('delete_photo'),
      destructive: true,
    })
    // Another device may have set a new one while the question stood there.
    if (!isAgreed || !isOpen() || auth.state.user?.avatar !== avatar) return
    setChanging(true)
    const { code } = await auth.updateProfile({ avatar: '' })
    setChanging(false)
    if (code !== 0 && isOpen()) AppSnackBar.error(localized(texts.failed))
  }

  const edit = () => {
    if (isChanging) return
    const { avatar } = auth.state.user ?? {}
    const actions: MobileAction[] = [
      { label: text('take_photo'), onTap: () => void replace(photographAvatar) },
      { label: localized(texts.choose), onTap: () => void replace(pickAvatarPhoto) },
    ]
    if (avatar) {
      const onTap = () => void remove(avatar)
      actions.push({ label: text('delete_photo'), destructive: true, onTap })
    }
    void showActionSheet({ title: text('avatar'), actions })
  }
  return { edit, isChanging }
}

const texts = {
  choose: { zhCN: '从相册选择', zhTW: '從相簿選擇', en: 'Choose from photos' },
  question: {
    zhCN: '删除当前头像后将恢复默认头像。',
    zhTW: '刪除目前頭像後將恢復預設頭像。',
    en: 'Remove this photo and use the default avatar?',
  },
  failed: {
    zhCN: '头像更新失败，请重试',
    zhTW: '頭像更新失敗，請重試',
    en: 'Could not update the photo. Try again.',
  },
} satisfies Record<string, Texts>
