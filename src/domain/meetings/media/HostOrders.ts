import type { MeetingParticipant } from '../MeetingParticipant'

/** What the host has switched off for somebody. */
export type HostOrders = Pick<
  MeetingParticipant,
  'mutedAudio' | 'mutedVideo' | 'moderationRevision'
>

export const noOrders: HostOrders = { mutedAudio: false, mutedVideo: false, moderationRevision: 0 }

/** Undefined for orders that came late: newer ones hold already. Without a number they always count. */
export function newestOrders(known: HostOrders, given: HostOrders): HostOrders | undefined {
  const { mutedAudio, mutedVideo, moderationRevision: revision } = given
  if (revision > 0 && revision <= known.moderationRevision) return undefined
  const moderationRevision = Math.max(revision, known.moderationRevision)
  return { mutedAudio, mutedVideo, moderationRevision }
}

/** The host has given back what was switched off. */
export function isLifted(known: HostOrders, now: HostOrders): boolean {
  const sound = known.mutedAudio && !now.mutedAudio
  const picture = known.mutedVideo && !now.mutedVideo
  return sound || picture
}
