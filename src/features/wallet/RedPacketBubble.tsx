import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { moneyText } from '@/domain/wallet/money'
import type { RedPacketInfo } from '@/domain/wallet/RedPacketInfo'
import { hapticTick } from '@/platform/haptics'
import { showSheet } from '@/shared/widgets/showDialog'
import GiftIcon from '~icons/ic/round-redeem'
import { RedPacketSheet } from './details/RedPacketSheet'
import { type PaymentMessage, useRedPacket } from './messagePayments'
import styles from './RedPacketBubble.module.css'

interface Props {
  message: PaymentMessage
  isGroup: boolean
  disabled: boolean
}

/** A red packet in a conversation, in its present state. A tap opens it. */
export function RedPacketBubble({ message, isGroup, disabled }: Props) {
  useLanguage()
  const { packet } = useRedPacket(message)

  const open = () => {
    hapticTick('light')
    void showSheet(<RedPacketSheet message={message} isGroup={isGroup} />, { bare: true })
  }
  return (
    <button
      type="button"
      className={`${styles.card} ${styles[lookOf(packet)]}`}
      disabled={disabled}
      onClick={open}
    >
      <span className={styles.main}>
        <span className={styles.tile}>
          <GiftIcon />
        </span>
        <span className={styles.words}>
          <span className={styles.greeting}>
            {packet?.message ?? text('best_wishes_and_good_luck')}
          </span>
          <span className={styles.status}>{localized(statusOf(packet))}</span>
        </span>
      </span>
      <span className={styles.foot}>
        {localized(label)}
        {packet?.isClaimed && packet.claimedAmount !== undefined && (
          <span className={styles.claimed}>{moneyText(packet.claimedAmount)}</span>
        )}
      </span>
    </button>
  )
}

function lookOf(packet: RedPacketInfo | undefined): 'open' | 'over' | 'expired' {
  if (packet?.status === 'expired') return 'expired'
  return packet?.isClaimed || packet?.status === 'finished' ? 'over' : 'open'
}

function statusOf(packet: RedPacketInfo | undefined): Texts {
  return packet?.isClaimed ? claimed : statusTexts[packet?.status ?? 'active']
}

const label = { zhCN: '红包', zhTW: '紅包', en: 'Red packet' }
const claimed = { zhCN: '已领取', zhTW: '已領取', en: 'Claimed' }
const statusTexts = {
  active: { zhCN: '领取红包', zhTW: '領取紅包', en: 'Claim red packet' },
  finished: { zhCN: '已领完', zhTW: '已領完', en: 'Fully claimed' },
  expired: { zhCN: '已过期', zhTW: '已過期', en: 'Expired' },
}
