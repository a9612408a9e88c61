/** A finger that slides is lifted, too, but iPhones allow nothing for it. */
const touches = ['click', 'keydown'] as const

/** Runs the task within the next tap or key press, for what the engine allows only then. */
export function onNextTouch(task: () => unknown): () => void {
  const stop = () => {
    for (const touch of touches) removeEventListener(touch, run, true)
  }
  const run = () => {
    stop()
    task()
  }
  for (const touch of touches) addEventListener(touch, run, true)
  return stop
}
