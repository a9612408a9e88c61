import { vi } from 'vitest'

/** Answers the next file dialog, which no test can reach. */
export function chooseFile(...files: File[]): void {
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementationOnce(function (
    this: HTMLInputElement,
  ) {
    const choice = new DataTransfer()
    for (const file of files) choice.items.add(file)
    this.files = choice.files
    this.dispatchEvent(new Event('change'))
  })
}
