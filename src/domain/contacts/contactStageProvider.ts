import { provider } from '@/core/container/provider'
import { contactListProvider } from './contactListProvider'
import { type ContactLoading, contactLoadingProvider } from './contactLoadingProvider'

/** Whether the contacts are there to be shown, be it from the device, or why they are not. */
export const contactStageProvider = provider(
  (ref): ContactLoading =>
    ref.watch(contactListProvider, ({ length }) => length > 0)
      ? 'loaded'
      : ref.watch(contactLoadingProvider),
)
