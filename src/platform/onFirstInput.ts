/** Calls back once, when the user begins to type anywhere. Answers how to stop waiting for it. */
export function onFirstInput(callback: () => void): () => void {
  window.addEventListener('input', callback, { once: true })
  return () => window.removeEventListener('input', callback)
}
