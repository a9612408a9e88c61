import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import type { Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { blockingProvider } from '@/domain/people/blockingProvider'
import { confirm } from '@/shared/widgets/DialogContent'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import type { Person } from '../personProvider'

/** Keeps somebody from writing to the user, after asking. */
export async function block(container: Container, { id, name }: Person): Promise<void> {
  const blocking = container.notifier(blockingProvider(id))
  const agreed = await showActionSheet({
    title: text('block_user_title', { name }),
    message: text('block_user_message'),
    actions: [{ label: text('block_user'), destructive: true, onTap: () => true }],
  })
  if (!agreed || !blocking.mounted) return
  const { code, message } = await blocking.block()
  if (!blocking.mounted) return
  AppSnackBar.show(
    code === 0 ? text('block_success') : localizeServerMessage(message, texts.notBlocked),
  )
}

export async function unblock(container: Container, { id, name }: Person): Promise<void> {
  const blocking = container.notifier(blockingProvider(id))
  const title = text('unblock_title')
  const message = text('unblock_confirm', { name })
  const agreed = await confirm({ title, message, agree: title })
  if (!agreed || !blocking.mounted) return
  const reply = await blocking.unblock()
  if (!blocking.mounted) return
  AppSnackBar.show(
    reply.code === 0
      ? text('unblock_success')
      : localizeServerMessage(reply.message, texts.notUnblocked),
  )
}

const texts = {
  notBlocked: {
    zhCN: '加入黑名单失败，请重试',
    zhTW: '加入黑名單失敗，請重試',
    en: 'Block failed. Please try again.',
  },
  notUnblocked: {
    zhCN: '操作失败，请重试',
    zhTW: '操作失敗，請重試',
    en: 'Operation failed. Please try again.',
  },
} satisfies Record<string, Texts>
