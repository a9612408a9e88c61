import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import type { Texts } from '@/core/i18n/localized'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'

interface Words {
  readonly done: string
  /** In place of a refusal that nobody could read. */
  readonly failed: Texts
}

/** Tells the user how a change went. */
export function tellOutcome({ code, message }: ApiResponse, { done, failed }: Words): void {
  if (code === 0) AppSnackBar.success(done)
  else AppSnackBar.error(localizeServerMessage(message, failed))
}
