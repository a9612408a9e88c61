import { aSwitch, storedFamily } from '@/core/container/storedProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'

/** Whether the messages of a group bear their senders' names. Each user of the device decides for themselves. */
export const memberNamesShownProvider = storedFamily((ref, chatId: string) =>
  aSwitch(`group.nicknames.${ref.watch(accountProvider)}.${chatId}`, true),
)
