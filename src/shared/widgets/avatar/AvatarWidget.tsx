import { type CSSProperties, memo } from 'react'
import { PremiumThemeTokens } from '@/core/theme/PremiumThemeTokens'
import { Spinner } from '../Spinner'
import styles from './AvatarWidget.module.css'
import { useAvatarColors } from './DefaultAvatarPalette'
import { firstCharacter } from './firstCharacter'
import { type PaidPlan, paidPlan } from './paidPlan'
import { useAvatarPicture } from './useAvatarPicture'

interface Props {
  name: string
  /** As the server gives it: an address or a path. */
  avatarUrl?: string | null
  /** The user or chat; chooses the colours when there is no picture. */
  userId?: string
  /** Edge of the picture, in pixels. */
  size?: number
  borderRadius?: number
  showBorder?: boolean
  borderColor?: string
  /** The membership as the server names it; paid ones get a ring and a tag. */
  premiumType?: string | null
}

/** The picture of a person, group or channel, or the first character of its name. */
export const AvatarWidget = memo(function AvatarWidget({
  name,
  avatarUrl,
  userId,
  size = 40,
  borderRadius = 4,
  showBorder = false,
  borderColor,
  premiumType,
}: Props) {
  const plan = paidPlan(premiumType)
  const classes = [styles.frame, plan && styles.paid, !plan && showBorder && styles.bordered]
  const look: Record<string, string | undefined> = {
    '--size': `${size}px`,
    '--radius': `${borderRadius}px`,
    '--border': borderColor,
    ...(plan && ringColors(plan)),
  }
  return (
    <span className={classes.filter(Boolean).join(' ')} data-plan={plan} style={look}>
      <span className={styles.picture}>
        <Picture name={name} seed={userId ?? name} avatarUrl={avatarUrl} size={size} />
        {plan && <span className={styles.lightBand} />}
      </span>
      {plan && <span className={styles.tag}>PRO</span>}
    </span>
  )
})

function Picture(props: {
  name: string
  seed: string
  avatarUrl: string | null | undefined
  size: number
}) {
  const { name, seed, avatarUrl, size } = props
  const { picture, reportBroken } = useAvatarPicture(avatarUrl)
  if (picture?.status === 'shown') {
    return <img src={picture.src} alt="" decoding="sync" draggable={false} onError={reportBroken} />
  }
  if (picture?.status === 'loading') {
    return (
      <span className={styles.loading}>
        <span className={styles.wait}>
          <Spinner size={size * 0.4} />
        </span>
      </span>
    )
  }
  return <Initial name={name} seed={seed} />
}

function Initial({ name, seed }: { name: string; seed: string }) {
  const [from, to] = useAvatarColors(seed)
  const look: CSSProperties = { backgroundImage: `linear-gradient(135deg, ${from}, ${to})` }
  return (
    <span className={styles.initial} style={look} aria-hidden="true">
      {(firstCharacter(name) || '?').toUpperCase()}
    </span>
  )
}

function ringColors(plan: PaidPlan): Record<string, string> {
  const { avatarRingGradient, glow, accent } = PremiumThemeTokens.of(plan)
  return {
    '--ring': `linear-gradient(135deg, ${avatarRingGradient.join(', ')})`,
    '--glow': glow,
    '--accent': accent,
  }
}
