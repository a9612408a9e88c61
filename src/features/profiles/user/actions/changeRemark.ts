import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { text } from '@/core/i18n/text'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { editRemark } from '../../editRemark'

export async function changeRemark(container: Container, contact: ContactItem): Promise<void> {
  if (await editRemark(container, contact)) AppSnackBar.show(text('remark_saved'))
}
