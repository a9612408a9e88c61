import { useEffect } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { userProfileProvider } from '@/domain/people/userProfileProvider'
import { Button } from '@/shared/widgets/Button'
import { FormPage } from '@/shared/widgets/FormPage'
import { IconButton } from '@/shared/widgets/IconButton'
import { LoadingBar } from '@/shared/widgets/LoadingBar'
import { Spoken } from '@/shared/widgets/Spoken'
import MoreIcon from '~icons/ic/round-more-horiz'
import { LoadingFailed } from './user/LoadingFailed'
import { MemberGate } from './user/MemberGate'
import { OwnProfile } from './user/OwnProfile'
import { PersonActions } from './user/PersonActions'
import { PersonHeader } from './user/PersonHeader'
import { type OpenedProfile, personProvider } from './user/personProvider'
import { useEditOwnProfile } from './user/useEditOwnProfile'
import { useMoreOptions } from './user/useMoreOptions'

/** Who somebody is, and everything that the user can do with them. */
export function UserProfilePage({ opened }: { opened: OpenedProfile }) {
  const { sourceGroupId } = opened
  if (!sourceGroupId) return <Profile opened={opened} />
  return (
    <MemberGate groupId={sourceGroupId}>
      <Profile opened={opened} />
    </MemberGate>
  )
}

function Profile({ opened }: { opened: OpenedProfile }) {
  useLanguage()
  const { isLoading, profile } = useWatch(userProfileProvider(opened.userId))
  const isMe = useWatch(personProvider(opened), (person) => person.isMe)
  const contacts = useNotifier(contactListProvider)
  useEffect(() => void contacts.silentRefresh(), [contacts])
  return (
    <FormPage
      title={isMe ? localized(ownTitle) : <Spoken>{text('profile')}</Spoken>}
      actions={isMe ? <EditButton opened={opened} /> : <MoreButton opened={opened} />}
    >
      <PersonHeader opened={opened} />
      {isLoading && <LoadingBar />}
      <LoadingFailed opened={opened} />
      {profile && (isMe ? <OwnProfile opened={opened} /> : <PersonActions opened={opened} />)}
    </FormPage>
  )
}

function EditButton({ opened }: { opened: OpenedProfile }) {
  const edit = useEditOwnProfile(opened)
  return (
    <Button look="text" onClick={edit}>
      {text('edit')}
    </Button>
  )
}

function MoreButton({ opened }: { opened: OpenedProfile }) {
  const isLoaded = useWatch(userProfileProvider(opened.userId), ({ profile }) => Boolean(profile))
  const showMore = useMoreOptions(opened)
  return (
    <IconButton
      icon={<MoreIcon />}
      label={text('more')}
      disabled={!isLoaded}
      onClick={() => void showMore()}
    />
  )
}

const ownTitle = { zhCN: '个人信息', zhTW: '個人資訊', en: 'Profile' }
