import { useContainer, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { publicDisplayName } from '@/core/utils/publicIdentity'
import { MomentsOfContact } from '@/features/moments/MomentsOfContact'
import { editRemark } from '@/features/profiles/editRemark'
import { ReportPage } from '@/features/profiles/ReportPage'
import { useClose, useNavigator } from '@/shared/router/page'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { ChatMarkRows } from '@/shared/widgets/chats/ChatMarkRows'
import { ConversationPeopleStrip } from '@/shared/widgets/conversationForm/ConversationPeopleStrip'
import { ConversationPersonTile } from '@/shared/widgets/conversationForm/ConversationPersonTile'
import { FormPage } from '@/shared/widgets/FormPage'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import AddIcon from '~icons/ic/round-add-circle-outline'
import { knownChatProvider } from '../knownChatProvider'

/** What the conversation opens once this page has closed. */
export type InfoChoice = 'profile' | 'createGroup' | 'settings' | 'search' | 'clear'

interface Props {
  chatId: string
  /** As the conversation's header shows them. */
  name: string
  avatar?: string
}

/** Everything about a private conversation besides its messages. */
export function ConversationInfoPage(props: Props) {
  useLanguage()
  const { chatId } = props
  const { isSelf } = useWatch(knownChatProvider(chatId))
  return (
    <FormPage title={localized(texts.title)}>
      {!isSelf && <People {...props} />}
      <PreferenceGroup>
        {!isSelf && <ContactRows {...props} />}
        <ChatMarkRows chatId={chatId} />
        <ChoiceRow choice="settings" title={text('chat_settings')} />
        <ChoiceRow choice="search" title={text('search')} />
        {isSelf && <ChoiceRow choice="clear" title={localized(texts.clear)} />}
        {!isSelf && <ReportRow {...props} />}
      </PreferenceGroup>
    </FormPage>
  )
}

function People({ chatId, name, avatar }: Props) {
  const close = useClose<InfoChoice>()
  const { contact, peerUuid = chatId } = useWatch(knownChatProvider(chatId))
  // The remark may be changed on this very page.
  const shownName = publicDisplayName(contact?.name, name)
  return (
    <PreferenceGroup>
      <ConversationPeopleStrip standalone>
        <ConversationPersonTile
          leading={<AvatarWidget name={shownName} avatarUrl={avatar} userId={peerUuid} size={50} />}
          name={shownName}
          onTap={() => close('profile')}
        />
        <ConversationPersonTile
          leading={<AddIcon />}
          name={text('add_members')}
          onTap={() => close('createGroup')}
        />
      </ConversationPeopleStrip>
    </PreferenceGroup>
  )
}

/** For people who are on the user's friend list. */
function ContactRows({ chatId, name }: Props) {
  const container = useContainer()
  const { contact } = useWatch(knownChatProvider(chatId))
  if (!contact) return null
  const { remark } = contact
  return (
    <>
      <PreferenceRow
        title={localized(texts.remark)}
        value={remark}
        onTap={() => void editRemark(container, contact)}
      />
      <MomentsOfContact contact={contact} name={name} />
    </>
  )
}

function ChoiceRow({ choice, title }: { choice: InfoChoice; title: string }) {
  const close = useClose<InfoChoice>()
  return <PreferenceRow title={title} onTap={() => close(choice)} />
}

function ReportRow({ chatId, name }: Props) {
  const navigator = useNavigator()
  const { peerUuid } = useWatch(knownChatProvider(chatId))
  if (!peerUuid) return null
  const target = { id: peerUuid, type: 'user' } as const
  const report = () => void navigator.push(<ReportPage target={target} name={name} />)
  return <PreferenceRow title={localized(texts.report)} onTap={report} />
}

const texts = {
  title: { zhCN: '聊天信息', zhTW: '聊天資訊', en: 'Chat info' },
  remark: { zhCN: '备注', zhTW: '備註', en: 'Remark' },
  clear: { zhCN: '清空聊天记录', zhTW: '清空聊天記錄', en: 'Clear chat history' },
  report: { zhCN: '投诉', zhTW: '投訴', en: 'Report' },
} satisfies Record<string, Texts>
