import { asyncFamily } from '@/core/container/provider'
import { pushNotificationServiceProvider } from '@/domain/alerts/pushes/pushNotificationServiceProvider'

/** Whether the account has agreed to Getui; undefined where the phone does not have it. */
export const getuiEnabledProvider = asyncFamily(
  async (ref, account: string): Promise<boolean | undefined> => {
    const { getui } = ref.read(pushNotificationServiceProvider)
    return (await getui.available()) ? getui.enabled(account) : undefined
  },
)
