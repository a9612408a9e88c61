import type { BubbleColors } from '@/domain/appearance/bubbleColorProvider'

export const bubblePresets: readonly BubbleColors[] = [
  { outgoing: '#effedd', incoming: '#ffffff' },
  { outgoing: '#d6eaf8', incoming: '#f8f9fa' },
  { outgoing: '#e8daef', incoming: '#f5eef8' },
  { outgoing: '#d5f5e3', incoming: '#f0fff0' },
  { outgoing: '#c7d2fe', incoming: '#f1f5f9' },
  { outgoing: '#a7f3d0', incoming: '#f0fdf4' },
  { outgoing: '#fbcfe8', incoming: '#fdf2f8' },
  { outgoing: '#fde68a', incoming: '#fffbeb' },
  { outgoing: '#ffd5cd', incoming: '#fff5f3' },
  { outgoing: '#b2f5ea', incoming: '#f0fdfa' },
  { outgoing: '#ddd6fe', incoming: '#f5f3ff' },
  { outgoing: '#fef3c7', incoming: '#fffbeb' },
  { outgoing: '#93c5fd', incoming: '#eff6ff' },
  { outgoing: '#86efac', incoming: '#ecfdf5' },
  { outgoing: '#fed7aa', incoming: '#fff7ed' },
  { outgoing: '#f9a8d4', incoming: '#fce7f3' },
  { outgoing: '#f1f5f9', incoming: '#ffffff' },
  { outgoing: '#e2e8f0', incoming: '#f8fafc' },
  { outgoing: '#e7e5e4', incoming: '#fafaf9' },
  { outgoing: '#d4d4d8', incoming: '#f4f4f5' },
]
