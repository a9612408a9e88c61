import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { followArrowKeys } from '@/shared/utils/followArrowKeys'
import CheckIcon from '~icons/ic/round-check'
import styles from './PersonalizationPage.module.css'

interface Props {
  label: string
  /** Each is one colour, or a gradient. */
  colors: readonly (readonly string[])[]
  chosen: number
  onChoose: (index: number) => void
}

export function ColorChoice({ label, colors, chosen, onChoose }: Props) {
  const choose = (index: number) => {
    GlobalHaptics.selection()
    onChoose(index)
  }
  return (
    <div ref={followArrowKeys} className={styles.colors}>
      {colors.map((color, index) => (
        <button
          key={index}
          type="button"
          className={styles.color}
          style={{ backgroundImage: diagonal(color) }}
          aria-label={`${label} ${index + 1}`}
          aria-pressed={index === chosen}
          onClick={() => choose(index)}
        >
          {index === chosen && <CheckIcon />}
        </button>
      ))}
    </div>
  )
}

export const diagonal = (colors: readonly string[]) =>
  `linear-gradient(135deg, ${colors[0]}, ${colors.at(-1)})`
