import { asyncProvider } from '@/core/container/provider'
import { appPackage } from '@/platform/device'

/** The installed version of this client. */
export const appVersionProvider = asyncProvider(appPackage)
