import { provider } from '@/core/container/provider'
import { Listeners } from '@/core/utils/Listeners'
import type { PublishingResult } from './MomentPublisher'
import type { MomentComposeKind } from './WrittenMoment'

/** Tells how each attempt to publish has ended, whatever page the user is on by then. */
export const publishingResultsProvider = provider(
  () => new Listeners<PublishingResult & { readonly kind: MomentComposeKind }>(),
)
