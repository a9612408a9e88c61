import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { publicDisplayName } from '@/core/utils/publicIdentity'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { showConversationTextEditor } from '@/shared/widgets/conversationForm/showConversationTextEditor'

const MAX_LENGTH = 50

/** Lets the user call somebody by another name, also in the inbox. True when the server has stored it. */
export async function editRemark(
  container: Container,
  { stableKey, remark = '' }: ContactItem,
): Promise<boolean> {
  const contacts = container.notifier(contactListProvider)
  const answer = await showConversationTextEditor({
    title: localized(texts.title),
    hint: localized(texts.hint),
    initialValue: remark,
    cancelLabel: text('cancel'),
    confirmLabel: text('save'),
    maxLength: MAX_LENGTH,
  })
  if (answer === undefined || !contacts.mounted) return false

  const isSaved = await contacts.updateRemark(stableKey, answer)
  if (!contacts.mounted) return false
  if (!isSaved) {
    AppSnackBar.warning(localized(texts.failed))
    return false
  }
  const contact = contacts.state.find((other) => other.stableKey === stableKey)
  const ownName = publicDisplayName(contact?.nickname, contact?.name ?? '')
  container.notifier(chatListProvider).updatePrivateChatDisplayName(stableKey, answer || ownName)
  return true
}

const texts = {
  title: { zhCN: '修改备注', zhTW: '修改備註', en: 'Edit remark' },
  hint: {
    zhCN: '留空使用对方昵称',
    zhTW: '留空使用對方暱稱',
    en: 'Leave blank to use their nickname',
  },
  failed: { zhCN: '备注保存失败', zhTW: '備註儲存失敗', en: 'Could not save remark' },
} satisfies Record<string, Texts>
