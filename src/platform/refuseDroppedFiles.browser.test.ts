import { expect, onTestFinished, test } from 'vitest'
import { refuseDroppedFiles } from './refuseDroppedFiles'

test('a file that is dragged over the client is refused, words still go into a field', () => {
  onTestFinished(refuseDroppedFiles())
  const isRefused = (dragged: File | string) => {
    const dataTransfer = new DataTransfer()
    if (typeof dragged === 'string') dataTransfer.setData('text/plain', dragged)
    else dataTransfer.items.add(dragged)
    const drag = new DragEvent('dragover', { dataTransfer, bubbles: true, cancelable: true })
    return !document.body.dispatchEvent(drag)
  }
  expect(isRefused(new File(['Hello'], 'letter.txt'))).toBe(true)
  expect(isRefused('Hello')).toBe(false)
})
