import './theme.css'
import { expect, onTestFinished, test, vi } from 'vitest'
import { cdp } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { preferences } from '@/platform/preferences'
import { followThemeMode } from './followThemeMode'
import { type ThemeMode, themeModeProvider } from './themeModeProvider'

const shown = () => document.documentElement.dataset.theme

async function systemPrefers(value: 'dark' | 'light') {
  await cdp().send('Emulation.setEmulatedMedia', {
    features: [{ name: 'prefers-color-scheme', value }],
  })
}

async function start(stored?: string) {
  if (stored) await preferences.set('theme_mode', stored)
  else await preferences.remove('theme_mode')
  const container = createContainer()
  const themeMode = container.notifier(themeModeProvider)
  await themeMode.loaded
  const stop = followThemeMode(container)
  onTestFinished(() => {
    stop()
    container.dispose()
  })
  return themeMode
}

test('the document follows the choice, and the system where that was chosen', async () => {
  await systemPrefers('light')
  const themeMode = await start()
  expect(shown()).toBe('light')

  await systemPrefers('dark')
  await vi.waitUntil(() => shown() === 'dark')

  await themeMode.choose('light')
  await vi.waitUntil(() => shown() === 'light')
  expect(await preferences.text('theme_mode')).toBe('light')
})

test('the page’s head knows the choice before the client runs', async () => {
  await systemPrefers('light')
  const runHead = async () => {
    delete document.documentElement.dataset.theme
    const script = document.createElement('script')
    script.src = '/head.js'
    await new Promise((run) => {
      script.onload = run
      document.head.append(script)
    })
    return shown()
  }
  const themeMode = await start('dark')
  expect(await runHead()).toBe('dark')
  await themeMode.choose('system')
  await vi.waitUntil(() => shown() === 'light')
  expect(await runHead()).toBeUndefined()
})

test('whoever has a dark system can read why the client does not run', async () => {
  await systemPrefers('dark')
  delete document.documentElement.dataset.theme
  const { color, backgroundColor } = getComputedStyle(document.body)
  const [words, ground] = [color, backgroundColor].map((shade) => Number(/\d+/.exec(shade)))
  expect(words! - ground!).toBeGreaterThan(128)
})

test.each<[string, ThemeMode]>([
  ['dark', 'dark'],
  ['Dark', 'system'],
])('a stored "%s" counts as %s', async (stored, mode) => {
  expect((await start(stored)).state).toBe(mode)
})
