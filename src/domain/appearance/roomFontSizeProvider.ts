import { preferences } from '@/platform/preferences'
import { roomChoice } from './roomChoice'

export const fontSizes = { smallest: 12, largest: 24 }

export const nearestFontSize = (size: number) =>
  Math.min(fontSizes.largest, Math.max(fontSizes.smallest, size))

export const roomFontSizeProvider = roomChoice<number>('fontSize_v2', {
  async read(key) {
    const size = await preferences.number(key)
    return size && nearestFontSize(size)
  },
  toPreference: (size) => size,
})
