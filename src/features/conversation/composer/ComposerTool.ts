import type { ReactNode } from 'react'

/** An entry of the panel beside the field. */
export interface ComposerTool {
  readonly label: string
  readonly icon: ReactNode
  readonly run: () => void
  /** For tools that stay switched on. */
  readonly isOn?: boolean
}
