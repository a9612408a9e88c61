import { platformName } from './shell'

/** Pixels. */
interface Covering {
  /** What the keyboard covers of the page. */
  keyboard: number
  /** By how much the engine moved the page up, to show the field. */
  moved?: number
  /** By how much the shell made the page lower. */
  shortened?: number
}

/**
 * Tells the styles of the on-screen keyboard. The page keeps its size and its place, whatever the
 * engine would do to it: what stands at its bottom gives way, as far as it wants to.
 */
export function followKeyboard(): () => void {
  const platform = platformName()
  if (platform !== 'web') return followShell(platform)
  const { virtualKeyboard } = navigator as { virtualKeyboard?: VirtualKeyboard }
  if (virtualKeyboard) return followOverlay(virtualKeyboard)
  return window.visualViewport ? followViewport(window.visualViewport) : () => {}
}

function cover({ keyboard, moved = 0, shortened = 0 }: Covering): void {
  const root = document.documentElement
  root.toggleAttribute('data-keyboard', keyboard > 0)
  const { style } = root
  style.setProperty('--keyboard', `${Math.round(keyboard)}px`)
  style.setProperty('--page-moved', `${moved}px`)
  style.setProperty('--page-shortened', `${shortened}px`)
  if (keyboard > 0) document.activeElement?.scrollIntoView({ block: 'nearest' })
}

/** The keyboard lies over the page on iOS; Android's shell ends the page above it. */
function followShell(platform: 'android' | 'ios'): () => void {
  const shown = ({ keyboardHeight }: { keyboardHeight: number }) =>
    cover({ keyboard: keyboardHeight, shortened: platform === 'android' ? keyboardHeight : 0 })
  const handles = import('@capacitor/keyboard').then(({ Keyboard }) =>
    Promise.all([
      Keyboard.addListener('keyboardWillShow', shown),
      Keyboard.addListener('keyboardWillHide', () => cover({ keyboard: 0 })),
    ]),
  )
  return () => void handles.then((entries) => entries.map((entry) => entry.remove()))
}

interface VirtualKeyboard extends EventTarget {
  overlaysContent: boolean
  readonly boundingRect: DOMRect
}

/** Chromium leaves the page alone when it is asked to. */
function followOverlay(keyboard: VirtualKeyboard): () => void {
  const changed = () => cover({ keyboard: keyboard.boundingRect.height })
  keyboard.overlaysContent = true
  keyboard.addEventListener('geometrychange', changed)
  return () => keyboard.removeEventListener('geometrychange', changed)
}

/** Others show a part of the page, and move it as they like. */
function followViewport(viewport: VisualViewport): () => void {
  const changed = () => {
    // A page that is zoomed in shows less of itself without any keyboard.
    const isZoomed = viewport.scale !== 1
    const keyboard = isZoomed ? 0 : Math.max(0, window.innerHeight - viewport.height)
    cover({ keyboard, moved: keyboard && viewport.pageTop })
  }
  const stop = new AbortController()
  viewport.addEventListener('resize', changed, stop)
  viewport.addEventListener('scroll', changed, stop)
  return () => stop.abort()
}
