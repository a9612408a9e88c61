import { type LocalFile, localFiles } from './localFiles'
import { keepPage } from './pageEnd'

export interface PickOptions {
  /** As in a file input, for example `image/*`. */
  accept?: string
  multiple?: boolean
  camera?: 'user' | 'environment'
}

/** Lets the user choose files; none when the choice was cancelled. Call it inside a tap. */
export async function pickFiles(options: PickOptions = {}): Promise<LocalFile[]> {
  return (await chooseFiles(options)).map((file) => localFiles.keep(file))
}

/** The same for files that are needed only as long as the page is open: no copy of them is kept. */
export async function chooseFiles(options: PickOptions = {}): Promise<readonly File[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = options.accept ?? ''
  input.multiple = options.multiple ?? false
  if (options.camera) input.capture = options.camera
  // Safari forgets an input that stands nowhere in the page while the user chooses.
  input.hidden = true
  document.body.append(input)
  const chosen = new Promise<readonly File[]>((resolve) => {
    input.onchange = () => resolve([...(input.files ?? [])])
    input.oncancel = () => resolve([])
  })
  input.click()
  const files = await keepPage(chosen)
  input.remove()
  return files
}
