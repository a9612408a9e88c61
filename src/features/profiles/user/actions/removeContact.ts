import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { confirm } from '@/shared/widgets/DialogContent'
import type { Person } from '../personProvider'

/** Ends the friendship, after asking. */
export async function removeContact(container: Container, { id, name }: Person): Promise<void> {
  const contacts = container.notifier(contactListProvider)
  const agreed = await confirm({
    title: text('remove_contact_title'),
    message: text('remove_contact_confirm', { name }),
    agree: localized({ zhCN: '移除', zhTW: '移除', en: 'Remove' }),
    destructive: true,
  })
  if (!agreed || !contacts.mounted) return
  const isRemoved = await contacts.removeContact(id)
  if (!contacts.mounted) return
  if (isRemoved) AppSnackBar.show(text('remove_contact_success', { name }))
  else AppSnackBar.error(text('remove_contact_failed'))
}
