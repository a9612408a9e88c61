import type { HotUpdatePatch } from '@/domain/updates/HotUpdatePatch'

/** Asks the user and installs the update. None arrives yet. */
export async function presentAndroidUpdate(_update: HotUpdatePatch): Promise<void> {}
