import { expect, test } from 'vitest'
import { ComposerField } from './ComposerField'

test('a text can be sent again after Safari has ended a composition without a word', () => {
  const element = document.createElement('textarea')
  document.body.append(element)
  const field = new ComposerField(element)
  element.focus()
  element.dispatchEvent(new CompositionEvent('compositionstart'))
  expect(field.settle()).toBe(false)
  element.blur()
  expect(field.settle()).toBe(true)
  element.remove()
})
