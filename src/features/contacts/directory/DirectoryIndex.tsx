import { type CSSProperties, type PointerEvent, useEffect, useRef, useState } from 'react'
import { Timer } from '@/core/utils/Timer'
import { followArrowKeys } from '@/shared/utils/followArrowKeys'
import { useHeight } from '@/shared/utils/useHeight'
import styles from './DirectoryIndex.module.css'
import { shownLetters } from './shownLetters'

const LARGEST_CELL = 22
const BUBBLE = 48
/** Milliseconds for which the last letter stays marked. */
const AFTERGLOW_MS = 400

interface Props {
  /** The sections that there are, in their order. */
  letters: readonly string[]
  onSelect: (letter: string) => void
  /** By a key, from where the focus goes to the letter's section. */
  onEnter: (letter: string) => void
}

/** The alphabet at the side: a finger that slides over it leads through the list. */
export function DirectoryIndex({ letters, onSelect, onEnter }: Props) {
  const [place, height] = useHeight()
  const [active, setActive] = useState<string>()
  const [hiding] = useState(() => new Timer())
  const finger = useRef<number>(undefined)
  useEffect(() => () => hiding.stop(), [hiding])

  const shown = shownLetters(letters, height)
  const cell = Math.min(LARGEST_CELL, height / shown.length)

  const select = (letter: string) => {
    hiding.stop()
    setActive(letter)
    onSelect(letter)
  }
  const finish = () => {
    finger.current = undefined
    hiding.start(AFTERGLOW_MS, () => setActive(undefined))
  }
  const letterUnder = ({ currentTarget, clientY }: PointerEvent) => {
    const row = Math.floor((clientY - currentTarget.getBoundingClientRect().top) / cell)
    const letter = shown[Math.min(Math.max(row, 0), shown.length - 1)]
    return letter !== undefined && letters.includes(letter) ? letter : undefined
  }
  const press = (event: PointerEvent) => {
    if (finger.current !== undefined) return
    finger.current = event.pointerId
    event.currentTarget.setPointerCapture(event.pointerId)
    const letter = letterUnder(event)
    if (letter) select(letter)
  }
  const move = (event: PointerEvent) => {
    if (event.pointerId !== finger.current) return
    const letter = letterUnder(event)
    if (letter && letter !== active) select(letter)
  }
  const lift = ({ pointerId }: PointerEvent) => {
    if (pointerId === finger.current) finish()
  }

  return (
    <div ref={place} className={styles.place}>
      {shown.length > 0 && (
        <div
          ref={followArrowKeys}
          className={styles.letters}
          style={{ '--cell': `${cell}px` } as CSSProperties}
          onPointerDown={press}
          onPointerMove={move}
          onPointerUp={lift}
          onPointerCancel={lift}
        >
          {shown.map((letter) => (
            <Letter
              key={letter}
              letter={letter}
              isThere={letters.includes(letter)}
              isActive={letter === active}
              onEnter={() => onEnter(letter)}
            />
          ))}
          {active && height >= BUBBLE && (
            <span
              className={styles.bubble}
              style={{ top: bubbleTop(shown, active, { cell, height }) }}
              aria-hidden="true"
            >
              {active}
            </span>
          )}
        </div>
      )}
    </div>
  )
}

interface LetterProps {
  letter: string
  isThere: boolean
  isActive: boolean
  onEnter: () => void
}

function Letter({ letter, isThere, isActive, onEnter }: LetterProps) {
  return (
    <button
      type="button"
      className={isActive ? `${styles.letter} ${styles.active}` : styles.letter}
      aria-disabled={!isThere}
      // A finger has chosen it already when it was put down.
      onClick={({ detail }) => detail === 0 && isThere && onEnter()}
    >
      <span className={styles.sign}>{letter}</span>
    </button>
  )
}

/** Beside its letter, as far as the index reaches; counted from the first letter. */
function bubbleTop(
  shown: readonly string[],
  letter: string,
  { cell, height }: { cell: number; height: number },
): number {
  const start = (height - shown.length * cell) / 2
  const top = start + (shown.indexOf(letter) + 0.5) * cell - BUBBLE / 2
  return Math.min(Math.max(top, 0), height - BUBBLE) - start
}
