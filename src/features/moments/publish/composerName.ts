import type { MomentComposeKind } from '@/domain/moments/publishing/WrittenMoment'

/** By which the open page is found when its moment has been published. */
export const composerName = (kind: MomentComposeKind): string => `momentComposer ${kind}`
