import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { isolated } from '@/core/utils/writingDirection'
import type { CommonGroup } from '@/domain/people/commonGroupsProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { FormPage } from '@/shared/widgets/FormPage'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import GroupIcon from '~icons/ic/outline-groups'
import ChevronIcon from '~icons/ic/round-chevron-right'
import { groupName, membersText } from '../parts/shownNames'
import styles from './CommonGroupsPage.module.css'

interface Props {
  groups: readonly CommonGroup[]
  /** What the user calls the other person. */
  name: string
}

/** The groups and channels in which the user meets somebody. */
export function CommonGroupsPage({ groups, name }: Props) {
  useLanguage()
  const router = useRouter()
  const open = ({ id: chatId, name, avatar, type }: CommonGroup) => {
    const query = { name: groupName(name), type, avatar }
    void router.push(locationFor('chatDetail', { chatId }, query))
  }
  return (
    <FormPage title={`${text('common_groups')} · ${isolated(name)}`}>
      {groups.length === 0 && (
        <SocialEmptyState icon={<GroupIcon />} title={text('no_common_groups')} />
      )}
      {groups.map((group) => (
        <button key={group.id} type="button" className={styles.group} onClick={() => open(group)}>
          <AvatarWidget
            name={groupName(group.name)}
            avatarUrl={group.avatar}
            userId={group.id}
            size={48}
          />
          <span className={styles.words}>
            <span className={styles.name}>{groupName(group.name)}</span>
            <span className={styles.members}>{membersText(group.memberCount)}</span>
          </span>
          <ChevronIcon className={styles.chevron} />
        </button>
      ))}
    </FormPage>
  )
}
