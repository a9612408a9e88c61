/** How a page comes and goes. The movements themselves stand in NavigatorView.module.css. */
export type Transition =
  | 'standard'
  | 'thread'
  | 'modal'
  | 'fade'
  | 'media'
  | 'rise'
  | 'dialog'
  | 'sheet'
  | 'preview'
  | 'none'

interface Duration {
  entering: number
  leaving: number
}

/** Milliseconds. */
const durations: Record<Transition, Duration> = {
  standard: { entering: 300, leaving: 260 },
  thread: { entering: 150, leaving: 150 },
  modal: { entering: 320, leaving: 260 },
  fade: { entering: 300, leaving: 300 },
  media: { entering: 150, leaving: 150 },
  rise: { entering: 350, leaving: 300 },
  dialog: { entering: 160, leaving: 120 },
  sheet: { entering: 280, leaving: 220 },
  preview: { entering: 200, leaving: 200 },
  none: { entering: 0, leaving: 0 },
}

export function transitionTime(transition: Transition, phase: keyof Duration): number {
  return durations[transition][phase]
}
