import type { HotUpdatePatch } from './HotUpdatePatch'

/** Whole Android packages are installed here, code inside the installed one is not replaced. */
export const isHotUpdateDeliveryModeSupported = ({ platform, deliveryMode }: HotUpdatePatch) =>
  platform.trim().toLowerCase() === 'android' && deliveryMode === 'self_hosted'
