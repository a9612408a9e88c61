import { notifierFamily, provider } from '@/core/container/provider'
import type { Ref } from '@/core/container/Ref'
import { Fields } from '@/core/utils/json'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { walletBubbleRefreshProvider } from '@/domain/messages/WalletBubbleRefreshNotifier'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { preferences } from '@/platform/preferences'
import { PaymentStatus } from './PaymentStatus'
import { redPacketFromJson, redPacketToJson } from './RedPacketInfo'
import { transferFromJson, transferToJson } from './TransferInfo'
import { type PaymentKind, WalletStatusCache } from './WalletStatusCache'
import { walletServiceProvider } from './walletProvider'

export const walletStatusCacheProvider = provider(
  (ref) => new WalletStatusCache(preferences, ref.watch(accountProvider)),
)

/** By the red packet's id. */
export const redPacketStatusProvider = notifierFamily(
  (ref, id: string) =>
    followPayment(ref, {
      kind: 'redPacket',
      id,
      load: async () => ref.read(walletServiceProvider).getRedPacket(id),
      fromJson: redPacketFromJson,
      toJson: redPacketToJson,
      isOpen: ({ status }) => status === 'active',
    }),
  { releaseAfter: 60_000 },
)

/** By the transfer's id. */
export const transferStatusProvider = notifierFamily(
  (ref, id: string) =>
    followPayment(ref, {
      kind: 'transfer',
      id,
      load: async () => ref.read(walletServiceProvider).getTransfer(id),
      fromJson: transferFromJson,
      toJson: transferToJson,
      isOpen: ({ status }) => status === 'pending',
    }),
  { releaseAfter: 60_000 },
)

interface Payment<T> {
  readonly kind: PaymentKind
  readonly id: string
  readonly load: () => Promise<ApiResponse<T>>
  readonly fromJson: (json: Fields) => T
  readonly toJson: (payment: T) => object
  readonly isOpen: (payment: T) => boolean
}

function followPayment<T>(
  ref: Ref,
  { kind, id, load, fromJson, toJson, isOpen }: Payment<T>,
): PaymentStatus<T> {
  const cache = ref.watch(walletStatusCacheProvider)
  const status = new PaymentStatus<T>({
    load,
    isOpen,
    remembered: async () => {
      const stored = await cache.read(kind, id)
      return stored && fromJson(new Fields(stored))
    },
    remember: (payment) => void cache.write(kind, id, toJson(payment)),
  })
  ref.listen(walletBubbleRefreshProvider, () => void status.refresh())
  const socket = ref.notifier(webSocketServiceProvider)
  ref.onDispose(socket.on('connected', () => status.refreshSoon()))
  return status
}
