import { useMemo } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { listed, localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { clampLines } from '@/shared/utils/clampLines'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { isForInputMethod } from '@/shared/utils/isForInputMethod'
import { DraftAvatarButton } from '@/shared/widgets/avatar/DraftAvatarButton'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { SwitchRow } from '@/shared/widgets/rows/SwitchRow'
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
            if (event.key === 'Enter' && !isForInputMethod(event)) closeKeyboard()
          }}
        />
      </div>
      <PreferenceGroup inset>
        <SwitchRow
          title={localized(approval)}
          subtitle={localized(approvalExplained)}
          on={requiresApproval}
          onChange={(on) => group.edit({ requiresApproval: on })}
        />
        <PreferenceRow
          title={text('select_members')}
          subtitle={<MemberNames memberIds={memberIds} />}
          onTap={onEditMembers}
        />
      </PreferenceGroup>
    </div>
  )
}

function MemberNames({ memberIds }: { memberIds: readonly string[] }) {
  const contacts = useWatch(contactListProvider)
  const names = useMemo(
    () => new Map(contacts.map(({ stableKey, name }) => [stableKey, name])),
    [contacts],
  )
  const list = listed(memberIds.flatMap((uuid) => names.get(uuid) ?? []))
  return <span style={clampLines(2)}>{list}</span>
}

const approval = { zhCN: '加入需要审批', zhTW: '加入需要審批', en: 'Require join approval' }
const approvalExplained = {
  zhCN: '通过邀请链接或二维码入群时，需要群主或管理员同意',
  zhTW: '透過邀請連結或二維碼入群時，需要群主或管理員同意',
  en: 'When enabled, an admin must approve requests from links or QR codes.',
}
