/** A file that is dropped on the client would open in its place, or in another tab. */
export function refuseDroppedFiles(): () => void {
  const refuse = (event: DragEvent) => {
    if (!event.dataTransfer?.types.includes('Files')) return
    event.preventDefault()
    event.dataTransfer.dropEffect = 'none'
  }
  document.addEventListener('dragover', refuse)
  return () => document.removeEventListener('dragover', refuse)
}
