import type { StoredChoice } from '@/core/container/storedProvider'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'

/** Chooses a value, and says so when the device has no room for it. True when it is kept. */
export async function storeChoice<Value>(
  choice: StoredChoice<Value>,
  value: Value,
): Promise<boolean> {
  const isKept = await choice.choose(value)
  if (!isKept) AppSnackBar.show(localized(notKept))
  return isKept
}

const notKept = {
  zhCN: '保存失败，请重试',
  zhTW: '儲存失敗，請重試',
  en: 'Could not save. Try again.',
}
