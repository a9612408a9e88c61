import { useContainer } from '@/core/container/react'
import { text } from '@/core/i18n/text'
import type { CallType } from '@/domain/calls/CallInfo'
import { blockingProvider } from '@/domain/people/blockingProvider'
import { useCallSomebody } from '@/features/calls/useCallSomebody'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import { type OpenedProfile, personProvider } from './personProvider'
import { visitProvider } from './visitProvider'

/** Calls a contact, with or without pictures. */
export function useChooseCall(opened: OpenedProfile): () => Promise<void> {
  const container = useContainer()
  const callSomebody = useCallSomebody()
  return async () => {
    const visit = container.notifier(visitProvider(opened.userId))
    const type = await showActionSheet<CallType>({
      actions: [
        { label: text('video_call'), onTap: () => 'video' },
        { label: text('voice_call'), onTap: () => 'voice' },
      ],
    })
    if (!type || !visit.mounted) return
    const { id: uuid, name, avatar, contact } = container.read(personProvider(opened))
    const { isBlocked } = container.read(blockingProvider(uuid))
    if (!contact || isBlocked !== false) return
    await visit.run(() => callSomebody({ uuid, name, avatar }, type, () => visit.mounted))
  }
}
