import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { buildUserQrPayload } from '@/core/utils/qrPayload'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { useAvatarColors } from '@/shared/widgets/avatar/DefaultAvatarPalette'
import { firstCharacter } from '@/shared/widgets/avatar/firstCharacter'
import { useAvatarPicture } from '@/shared/widgets/avatar/useAvatarPicture'
import { ownName } from './ownNames'
import { QrCardPage } from './qrCode/QrCardPage'

/** Lets others find the user when they scan it. */
export function MyQrCodePage() {
  useLanguage()
  const user = useWatch(authServiceProvider, (state) => state.user)
  const { picture } = useAvatarPicture(user?.avatar)
  const colors = useAvatarColors(user?.uuid ?? '')
  const name = (user && ownName(user)) ?? ''
  // What lies on another host may be shown, but not copied.
  const isOwn = picture?.status === 'shown' && picture.src.startsWith('blob:')
  return (
    <QrCardPage
      title={localized(texts.title)}
      picture={<AvatarWidget name={name} avatarUrl={user?.avatar} userId={user?.uuid} size={80} />}
      card={{
        picture: isOwn
          ? picture.src
          : { letter: (firstCharacter(name) || '?').toUpperCase(), colors },
        name,
        id: user?.queshId,
        payload: user?.uuid ? buildUserQrPayload(user.uuid) : '',
        hint: localized(texts.hint),
      }}
    />
  )
}

const texts = {
  title: { zhCN: '我的二维码', zhTW: '我的二維碼', en: 'My QR code' },
  hint: {
    zhCN: '使用Brindo扫一扫，加我为好友',
    zhTW: '使用Brindo掃一掃，加我為好友',
    en: 'Scan in Brindo to add me as a friend',
  },
} satisfies Record<string, Texts>
