import { useContainer, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import {
  type BlockedUser,
  blockedUsersProvider,
  unblock,
} from '@/domain/people/blockedUsersProvider'
import { passFocusOn } from '@/shared/utils/passFocusOn'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { Button } from '@/shared/widgets/Button'
import { confirm } from '@/shared/widgets/DialogContent'
import { LoadingState } from '@/shared/widgets/MobileStatusView'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import styles from './BlockedUsersPage.module.css'

export function BlockedUsersPage() {
  useLanguage()
  return (
    <PreferenceSurface title={text('blocked_users')}>
      <BlockedUsers />
    </PreferenceSurface>
  )
}

function BlockedUsers() {
  const container = useContainer()
  const { status, value } = useWatch(blockedUsersProvider)
  if (!value && status === 'failed') {
    return (
      <div className={styles.state}>
        <Button look="text" onClick={() => container.invalidate(blockedUsersProvider)}>
          {localized(texts.notLoaded)}
        </Button>
      </div>
    )
  }
  if (!value) return <LoadingState />
  if (value.length === 0) return <p className={styles.none}>{localized(texts.nobody)}</p>
  return value.map((user) => <BlockedUserRow key={user.id || user.userId} user={user} />)
}

function BlockedUserRow({ user }: { user: BlockedUser }) {
  const { id, userId, name, username, avatar } = user
  const container = useContainer()
  const letGo = async () => {
    const title = text('unblock')
    const message = text('unblock_confirm', { name })
    if (!(await confirm({ title, message, agree: title }))) return
    const reply = await unblock(container, userId)
    AppSnackBar.show(
      reply.code === 0
        ? text('unblock_success')
        : localizeServerMessage(reply.message, texts.notUnblocked),
    )
  }
  return (
    <article ref={passFocusOn} className={styles.row}>
      <AvatarWidget name={name} avatarUrl={avatar} userId={id} />
      <div className={styles.words}>
        <h2 className={styles.name}>{name}</h2>
        <p className={styles.username}>@{username}</p>
      </div>
      <Button look="text" onClick={() => void letGo()}>
        {text('unblock')}
      </Button>
    </article>
  )
}

const texts = {
  notLoaded: {
    zhCN: '加载失败，点击重试',
    zhTW: '載入失敗，點擊重試',
    en: 'Could not load. Tap to retry.',
  },
  nobody: { zhCN: '0 人', zhTW: '0 人', en: '0 people' },
  notUnblocked: {
    zhCN: '操作失败，请重试',
    zhTW: '操作失敗，請重試',
    en: 'Operation failed. Please try again.',
  },
} satisfies Record<string, Texts>
