import type { Container } from '@/core/container/Container'
import { onPrefersDarkChange, prefersDark, rememberTheme, showTheme } from '@/platform/display'
import { setStatusBar } from '@/platform/screen'
import { type ThemeMode, themeModeProvider } from './themeModeProvider'

/** Keeps the document in the chosen theme. The colours are custom properties: no view is drawn again. */
export function followThemeMode(container: Container): () => void {
  const show = () => {
    const mode = container.read(themeModeProvider)
    const dark = isDark(mode)
    rememberTheme(mode === 'system' ? undefined : mode)
    showTheme(dark ? 'dark' : 'light')
    setStatusBar(dark ? 'light' : 'dark')
  }
  const stops = [container.listen(themeModeProvider, show), onPrefersDarkChange(show)]
  show()
  return () => {
    for (const stop of stops) stop()
  }
}

function isDark(mode: ThemeMode): boolean {
  return mode === 'system' ? prefersDark() : mode === 'dark'
}
