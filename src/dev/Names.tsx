import { ColoredNameWidget } from '@/shared/widgets/names/ColoredNameWidget'
import { EmojiStatusWidget } from '@/shared/widgets/names/EmojiStatusWidget'
import { OfficialBadge } from '@/shared/widgets/names/OfficialBadge'
import { PremiumCard } from '@/shared/widgets/premium/PremiumCard'
import { PremiumContainer } from '@/shared/widgets/premium/PremiumContainer'
import styles from './showComponents.module.css'

const plans = [
  ['yearly', '#111827', '#7c2d12', '#f59e0b'],
  ['quarterly', '#1e1b4b', '#4338ca', '#06b6d4'],
  ['free', '#0f172a', '#312e81', '#7c3aed'],
] as const

export function Names() {
  return (
    <section>
      <h2>ColoredNameWidget, EmojiStatusWidget, OfficialBadge</h2>
      <div className={styles.row}>
        <ColoredNameWidget text="Ann Field" />
        <ColoredNameWidget text="Ben Hill" nameColor="name:3" premiumType="yearly" />
        <ColoredNameWidget text="Carla Rivers" nameColor="name:10" premiumType="svip" />
        <EmojiStatusWidget emoji="😊" size={20} />
        <EmojiStatusWidget emoji="🫥" size={20} />
        <OfficialBadge size={16} />
        <OfficialBadge size={22} />
      </div>
      <div className={styles.narrow}>
        <ColoredNameWidget
          text="A name that is much too long"
          nameColor="name:14"
          premiumType="yearly"
        />
        <OfficialBadge size={16} />
      </div>
      <h2>PremiumCard, PremiumContainer</h2>
      {plans.map(([plan, ...colors]) => (
        <PremiumCard key={plan} premiumType={plan} borderRadius={24} gradientColors={colors}>
          <p className={styles.card}>{plan}</p>
        </PremiumCard>
      ))}
      {['yearly', 'quarterly', 'warning', 'neutral'].map((key) => (
        <PremiumContainer key={key} premiumType={key} borderRadius={14}>
          <p className={styles.chip}>{key}</p>
        </PremiumContainer>
      ))}
    </section>
  )
}
