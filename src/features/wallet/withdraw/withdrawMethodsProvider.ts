import { asyncProvider } from '@/core/container/provider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { walletServiceProvider } from '@/domain/wallet/walletProvider'

/** The ways to take money out that are offered now. */
export const withdrawMethodsProvider = asyncProvider(
  async (ref) => {
    ref.watch(accountProvider)
    const { code, data, message } = await ref.read(walletServiceProvider).getWithdrawMethods()
    if (code !== 0 || !data) throw new Error(message)
    return data.filter(({ isOffered }) => isOffered)
  },
  { releaseAfter: 0 },
)
