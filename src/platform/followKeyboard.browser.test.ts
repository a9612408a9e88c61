import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { fakeShell } from '@/testing/fakeShell'
import { followKeyboard } from './followKeyboard'

const HEIGHT = 844
const KEYBOARD = 300

let root: HTMLElement
let stop = () => {}

beforeEach(() => {
  root = document.createElement('div')
  root.id = 'root'
  document.body.replaceChildren(root)
})

afterEach(async () => {
  stop()
  vi.unstubAllGlobals()
  Reflect.deleteProperty(navigator, 'virtualKeyboard')
  document.documentElement.removeAttribute('style')
  await page.viewport(390, HEIGHT)
})

/** What is left of the page above the keyboard, in the window's coordinates. */
function free() {
  const { top, bottom } = root.getBoundingClientRect()
  const keyboard = getComputedStyle(root).getPropertyValue('--keyboard')
  return { top, bottom: bottom - Number.parseFloat(keyboard) }
}

function withVirtualKeyboard(keyboard: unknown) {
  Object.defineProperty(navigator, 'virtualKeyboard', { value: keyboard, configurable: true })
}

test('the keyboard lies over the page where the engine leaves that to the page', () => {
  const keyboard = Object.assign(new EventTarget(), {
    overlaysContent: false,
    boundingRect: new DOMRect(0, HEIGHT - KEYBOARD, 390, KEYBOARD),
  })
  withVirtualKeyboard(keyboard)
  stop = followKeyboard()
  keyboard.dispatchEvent(new Event('geometrychange'))
  expect(keyboard.overlaysContent).toBe(true)
  expect(free()).toEqual({ top: 0, bottom: HEIGHT - KEYBOARD })
})

test('the page stays in view where the engine moves it', () => {
  withVirtualKeyboard(undefined)
  const viewport = { scale: 1, height: HEIGHT - KEYBOARD, pageTop: 120 }
  const events = Object.assign(new EventTarget(), viewport)
  vi.stubGlobal('visualViewport', events)
  stop = followKeyboard()
  events.dispatchEvent(new Event('scroll'))
  expect(free()).toEqual({ top: 120, bottom: 120 + HEIGHT - KEYBOARD })
})

test('the page keeps its height where the shell ends above the keyboard', async () => {
  const tell = fakeShell('android', { Keyboard: {} })
  stop = followKeyboard()
  await page.viewport(390, HEIGHT - KEYBOARD)
  await tell('keyboardWillShow', { keyboardHeight: KEYBOARD })
  expect(root.offsetHeight).toBe(HEIGHT)
  expect(free()).toEqual({ top: 0, bottom: HEIGHT - KEYBOARD })
})
