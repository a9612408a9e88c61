import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { publicIdLabel } from '@/core/i18n/publicIdTexts'
import { text } from '@/core/i18n/text'
import { copyText } from '@/platform/clipboard'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import CopyIcon from '~icons/ic/round-content-copy'
import SendIcon from '~icons/ic/round-send'
import type { Person } from '../personProvider'
import { sendCard } from './sendCard'
import styles from './sharePerson.module.css'

/** Lets the user recommend somebody, by their card or in words. */
export async function sharePerson(container: Container, person: Person): Promise<void> {
  const choice = await showActionSheet<'copy' | 'send'>({
    title: text('share_contact'),
    preview: <Preview person={person} />,
    actions: [
      { label: text('copy_contact_info'), icon: <CopyIcon />, onTap: () => 'copy' },
      { label: text('send_contact_card_to_friend'), icon: <SendIcon />, onTap: () => 'send' },
    ],
  })
  if (choice === 'send') return sendCard(container, person)
  if (choice !== 'copy') return
  const isCopied = await copyText(contactWords(person))
  AppSnackBar.show(text(isCopied ? 'contact_info_copied' : 'failed'))
}

const idWords = ({ profile }: Person) =>
  profile?.cloudId ? `${publicIdLabel()} ${profile.cloudId}` : ''

function Preview({ person }: { person: Person }) {
  const { id, publicName, avatar, profile } = person
  const username = profile?.username && `@${profile.username}`
  return (
    <div className={styles.preview}>
      <AvatarWidget name={publicName} avatarUrl={avatar} userId={id} size={42} />
      <span className={styles.words}>
        <span className={styles.name}>{publicName}</span>
        <span className={styles.ids}>
          {[idWords(person), username].filter(Boolean).join(' · ')}
        </span>
      </span>
    </div>
  )
}

/** Never what the user alone calls them. */
function contactWords(person: Person): string {
  const { username, bio } = person.profile ?? {}
  const usernameLabel = localized({ zhCN: '用户名', zhTW: '使用者名稱', en: 'Username' })
  const usernameLine = username && `${usernameLabel} @${username}`
  return [person.publicName, idWords(person), usernameLine, bio].join('\n').trim()
}
