import { asyncProvider } from '@/core/container/provider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { walletServiceProvider } from '@/domain/wallet/walletProvider'

/** The ways to bring money in. What could not be asked for is missing; the rest can be used. */
export const rechargeOfferProvider = asyncProvider(
  async (ref) => {
    ref.watch(accountProvider)
    const service = ref.read(walletServiceProvider)
    const [settings, methods, online] = await Promise.all([
      service.getWalletSettings(),
      service.getRechargeMethods(),
      service.getOnlinePayOptions(),
    ])
    return {
      notice: settings.data?.rechargeNotice ?? '',
      methods: methods.data ?? [],
      online: online.data ?? { channels: [], requiresPhone: false },
    }
  },
  { releaseAfter: 0 },
)
