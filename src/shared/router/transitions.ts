/** How a page comes and goes. The movements themselves stand in NavigatorView.module.css. */
export type Transition =
  'standard' | 'thread' | 'modal' | 'fade' | 'rise' | 'dialog' | 'sheet' | 'preview' | 'none'

interface Duration {
  enter: number
  leave: number
}

/** Milliseconds. */
const durations: Record<Transition, Duration> = {
  standard: { enter: 300, leave: 260 },
  thread: { enter: 150, leave: 150 },
  modal: { enter: 320, leave: 260 },
  fade: { enter: 300, leave: 300 },
  rise: { enter: 350, leave: 300 },
  dialog: { enter: 160, leave: 120 },
  sheet: { enter: 280, leave: 220 },
  preview: { enter: 200, leave: 200 },
  none: { enter: 0, leave: 0 },
}

export function transitionTime(transition: Transition, phase: keyof Duration): number {
  return durations[transition][phase]
}
