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
import { ConversationInfoRow } from '@/shared/widgets/conversationForm/ConversationInfoRow'
import { ConversationPeopleStrip } from '@/shared/widgets/conversationForm/ConversationPeopleStrip'
import { ConversationPersonTile } from '@/shared/widgets/conversationForm/ConversationPersonTile'
import { InfoSection } from '@/shared/widgets/conversationForm/InfoSection'
import { FormPage } from '@/shared/widgets/FormPage'
import AddIcon from '~icons/ic/round-add'
import { knownChatProvider } from '../knownChatProvider'
import styles from './ConversationInfoPage.module.css'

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
      <InfoSection>
        {!isSelf && <ContactRows {...props} />}
        <ChatMarkRows chatId={chatId} />
        <ChoiceRow choice="settings" title={text('chat_settings')} />
        <ChoiceRow choice="search" title={text('search')} />
        {isSelf && <ChoiceRow choice="clear" title={localized(texts.clear)} />}
        {!isSelf && <ReportRow {...props} />}
      </InfoSection>
    </FormPage>
  )
}

function People({ chatId, name, avatar }: Props) {
  const close = useClose<InfoChoice>()
  const { contact, peerUuid = chatId } = useWatch(knownChatProvider(chatId))
  // The remark may be changed on this very page.
  const shownName = publicDisplayName(contact?.name, name)
  return (
    <InfoSection>
      <ConversationPeopleStrip standalone>
        <ConversationPersonTile
          leading={<AvatarWidget name={shownName} avatarUrl={avatar} userId={peerUuid} size={50} />}
          name={shownName}
          onTap={() => close('profile')}
        />
        <ConversationPersonTile
          leading={<AddIcon className={styles.add} />}
          name={text('add_members')}
          onTap={() => close('createGroup')}
        />
      </ConversationPeopleStrip>
    </InfoSection>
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
      <ConversationInfoRow
        title={localized(texts.remark)}
        trailing={remark !== undefined && <span className={styles.remark}>{remark}</span>}
        onTap={() => void editRemark(container, contact)}
      />
      <MomentsOfContact contact={contact} name={name} />
    </>
  )
}

function ChoiceRow({ choice, title }: { choice: InfoChoice; title: string }) {
  const close = useClose<InfoChoice>()
  return <ConversationInfoRow title={title} onTap={() => close(choice)} />
}

function ReportRow({ chatId, name }: Props) {
  const navigator = useNavigator()
  const { peerUuid } = useWatch(knownChatProvider(chatId))
  if (!peerUuid) return null
  const target = { id: peerUuid, type: 'user' } as const
  const report = () => void navigator.push(<ReportPage target={target} name={name} />)
  return <ConversationInfoRow title={localized(texts.report)} onTap={report} />
}

const texts = {
  title: { zhCN: '聊天信息', zhTW: '聊天資訊', en: 'Chat info' },
  remark: { zhCN: '备注', zhTW: '備註', en: 'Remark' },
  clear: { zhCN: '清空聊天记录', zhTW: '清空聊天記錄', en: 'Clear chat history' },
  report: { zhCN: '投诉', zhTW: '投訴', en: 'Report' },
} satisfies Record<string, Texts>
