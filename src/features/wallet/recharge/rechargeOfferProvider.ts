import { asyncProvider } from '@/core/container/provider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { walletServiceProvider } from '@/domain/wallet/walletProvider'

/** The ways to bring money in. One that could not be asked for is missing, as long as there is another. */
export const rechargeOfferProvider = asyncProvider(
  async (ref) => {
    ref.watch(accountProvider)
    const service = ref.read(walletServiceProvider)
    const [settings, methods, online] = await Promise.all([
      service.getWalletSettings(),
      service.getRechargeMethods(),
      service.getOnlinePayOptions(),
    ])
    const { channels = [], requiresPhone = false } = online.data ?? {}
    if (!methods.data && channels.length === 0) throw new Error(methods.message)
    return {
      notice: settings.data?.rechargeNotice ?? '',
      methods: methods.data ?? [],
      online: { channels, requiresPhone },
    }
  },
  { releaseAfter: 0 },
)
