import { text } from '@/core/i18n/text'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import EditIcon from '~icons/ic/round-edit'
import { ActionButton, ActionList } from './ActionList'
import { BioCell } from './BioCell'
import type { OpenedProfile } from './personProvider'
import { useEditOwnProfile } from './useEditOwnProfile'

/** Below the user's own names. */
export function OwnProfile({ opened }: { opened: OpenedProfile }) {
  const edit = useEditOwnProfile(opened)
  return (
    <>
      <PreferenceGroup>
        <BioCell opened={opened} />
      </PreferenceGroup>
      <ActionList>
        <ActionButton icon={<EditIcon />} label={text('edit_profile')} onTap={edit} />
      </ActionList>
    </>
  )
}
