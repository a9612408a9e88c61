import { localDateTimeText, parseDateTime } from '@/core/utils/dates'
import { Fields, isObject, type JsonObject } from '@/core/utils/json'
import type { AppPackage } from '@/platform/device'
import { HotUpdatePatch } from '../HotUpdatePatch'
import { compareAppVersionOrder } from './compareAppVersionOrder'
import { fullVersion } from './fullVersion'

/** An update that was handed over, and counts only after a restart. */
export interface PendingHotUpdateInstall {
  readonly patch: HotUpdatePatch
  /** What ran when it was handed over. */
  readonly previous: AppPackage
  /** 0 when no replaced code ran. */
  readonly previousPelarinPatchNumber: number
  /** 0 when nobody knew. */
  readonly expectedPelarinPatchNumber: number
  readonly userUuid: string
  readonly createdAt: Date
}

export const PendingHotUpdateInstall = {
  /** Nothing when the patch or the time cannot be read. */
  fromJson(value: unknown): PendingHotUpdateInstall | undefined {
    const json = Fields.of(value)
    const createdAt = parseDateTime(json.anyText('created_at', ''))
    if (!createdAt || !isObject(json.source.patch)) return undefined
    return {
      patch: HotUpdatePatch.fromJson(json.source.patch),
      previous: {
        version: json.anyText('previous_app_version', ''),
        buildNumber: json.anyText('previous_build_number', ''),
      },
      previousPelarinPatchNumber: json.looseInteger('previous_pelarin_patch_number', 0),
      expectedPelarinPatchNumber: json.looseInteger('expected_pelarin_patch_number', 0),
      userUuid: json.anyText('user_uuid', ''),
      createdAt,
    }
  },

  toJson: (install: PendingHotUpdateInstall): JsonObject => ({
    patch: HotUpdatePatch.toMap(install.patch),
    previous_app_version: install.previous.version.trim(),
    previous_build_number: install.previous.buildNumber.trim(),
    previous_pelarin_patch_number: install.previousPelarinPatchNumber,
    expected_pelarin_patch_number: install.expectedPelarinPatchNumber,
    user_uuid: install.userUuid,
    created_at: localDateTimeText(install.createdAt),
  }),

  /** Whether what runs now shows that the update was installed. */
  isConfirmedBy(
    install: PendingHotUpdateInstall,
    installed: AppPackage,
    pelarinPatchNumber = 0,
  ): boolean {
    const { patch, previous } = install
    if (patch.deliveryMode === 'pelarin') return isCodeReplaced(install, pelarinPatchNumber)
    const current = fullVersion(installed)
    const target = patch.targetAppVersion.trim()
    if (target && compareAppVersionOrder(current, target) >= 0) return true
    return compareAppVersionOrder(current, fullVersion(previous)) > 0
  },
}

function isCodeReplaced(install: PendingHotUpdateInstall, running: number): boolean {
  const { previousPelarinPatchNumber: previous, expectedPelarinPatchNumber: expected } = install
  return expected > 0 ? running >= expected : previous > 0 && running > previous
}
