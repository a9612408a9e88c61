import { type LocalFile, localFiles } from './localFiles'

export interface PickOptions {
  /** As in a file input, for example `image/*`. */
  accept?: string
  multiple?: boolean
  camera?: 'user' | 'environment'
}

/** Lets the user choose files; none when the choice was cancelled. Call it inside a tap. */
export function pickFiles(options: PickOptions = {}): Promise<LocalFile[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = options.accept ?? ''
  input.multiple = options.multiple ?? false
  if (options.camera) input.capture = options.camera
  return new Promise((resolve) => {
    input.onchange = () => resolve([...(input.files ?? [])].map((file) => localFiles.keep(file)))
    input.oncancel = () => resolve([])
    input.click()
  })
}
