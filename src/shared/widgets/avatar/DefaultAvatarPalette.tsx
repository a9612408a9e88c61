import { createContext, type ReactNode, useContext, useMemo } from 'react'
import { avatarColorsFor, type ColorPair, parseAvatarPalette } from './avatarPalette'

const PaletteContext = createContext(parseAvatarPalette(''))

interface Props {
  /** As the server's settings give it; empty for the built-in colours. */
  palette: string
  children: ReactNode
}

/** Sets the colours of all avatars below that have no picture. */
export function DefaultAvatarPalette({ palette, children }: Props) {
  const pairs = useMemo(() => parseAvatarPalette(palette), [palette])
  return <PaletteContext value={pairs}>{children}</PaletteContext>
}

export function useAvatarColors(seed: string): ColorPair {
  return avatarColorsFor(useContext(PaletteContext), seed)
}
