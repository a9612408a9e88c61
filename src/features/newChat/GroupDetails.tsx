import { useMemo } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { listed, localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { isForInputMethod } from '@/shared/utils/isForInputMethod'
import { DraftAvatarButton } from '@/shared/widgets/avatar/DraftAvatarButton'
import { Switch } from '@/shared/widgets/Switch'
import ChevronIcon from '~icons/ic/round-chevron-right'
import styles from './GroupDetails.module.css'
import { newGroupProvider } from './newGroupProvider'

interface Props {
  memberIds: readonly string[]
  onEditMembers: () => void
}

/** Picture, name and rules of the group that is being made, and who is in it. */
export function GroupDetails({ memberIds, onEditMembers }: Props) {
  const group = useNotifier(newGroupProvider)
  const { name, photo, requiresApproval } = useWatch(newGroupProvider)
  const cropTitle = text('crop_group_avatar')
  return (
    <div className={styles.details} onTouchMove={closeKeyboard}>
      <div className={styles.identity}>
        <DraftAvatarButton
          size={48}
          path={photo}
          label={cropTitle}
          onTap={() => void group.avatar.pick(cropTitle)}
        />
        <input
          className={styles.name}
          value={name}
          onChange={({ target }) => group.edit({ name: target.value })}
          placeholder={text('group_name')}
          aria-label={text('group_name')}
          enterKeyHint="done"
          onKeyDown={(event) => {
            if (event.key === 'Enter' && !isForInputMethod(event)) event.currentTarget.blur()
          }}
        />
      </div>
      <label className={styles.row}>
        <span className={styles.texts}>
          <span className={styles.title}>{localized(approval)}</span>
          <span className={styles.subtitle}>{localized(approvalExplained)}</span>
        </span>
        <Switch
          label={localized(approval)}
          on={requiresApproval}
          onChange={(on) => group.edit({ requiresApproval: on })}
        />
      </label>
      <button type="button" className={styles.row} onClick={onEditMembers}>
        <span className={styles.texts}>
          <span className={styles.title}>{text('select_members')}</span>
          <span className={`${styles.subtitle} ${styles.names}`}>
            <MemberNames memberIds={memberIds} />
          </span>
        </span>
        <ChevronIcon className={styles.chevron} />
      </button>
    </div>
  )
}

function MemberNames({ memberIds }: { memberIds: readonly string[] }) {
  const contacts = useWatch(contactListProvider)
  const names = useMemo(
    () => new Map(contacts.map(({ stableKey, name }) => [stableKey, name])),
    [contacts],
  )
  return listed(memberIds.flatMap((uuid) => names.get(uuid) ?? []))
}

const approval = { zhCN: '加入需要审批', zhTW: '加入需要審批', en: 'Require join approval' }
const approvalExplained = {
  zhCN: '通过邀请链接或二维码入群时，需要群主或管理员同意',
  zhTW: '透過邀請連結或二維碼入群時，需要群主或管理員同意',
  en: 'When enabled, an admin must approve requests from links or QR codes.',
}
