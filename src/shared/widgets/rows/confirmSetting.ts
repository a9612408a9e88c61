import { showActionSheet } from '../MobileActionSheet'

interface Question {
  title: string
  message: string
  confirmLabel: string
  destructive?: boolean
}

/** True only when the user agrees. */
export async function confirmSetting(question: Question): Promise<boolean> {
  const { title, message, confirmLabel, destructive } = question
  const agree = { label: confirmLabel, destructive, onTap: () => true }
  return (await showActionSheet({ title, message, actions: [agree] })) ?? false
}
