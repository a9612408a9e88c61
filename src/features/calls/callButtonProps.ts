import { AppSnackBar } from '@/core/feedback/AppSnackBar'

export interface CallButton {
  readonly label: string
  /** For the ear, where the label says too little. */
  readonly semanticLabel?: string
  /** Without it the button is disabled. */
  readonly onTap?: (() => void) | undefined
  /** For a button that switches something. */
  readonly isActive?: boolean | undefined
  readonly isBusy?: boolean
  /** Why the button is disabled. */
  readonly hint?: string | undefined
}

/** What a button of a call says and does, whatever it looks like. */
export function callButtonProps(button: CallButton) {
  const { label, semanticLabel = label, onTap, isActive, isBusy = false, hint } = button
  const isEnabled = onTap !== undefined && !isBusy
  return {
    title: label,
    'aria-label': semanticLabel,
    'aria-description': hint,
    'aria-pressed': isActive,
    // Unlike `disabled`, it leaves the focus where it is.
    'aria-disabled': !isEnabled,
    'aria-busy': isBusy,
    onClick() {
      if (isEnabled) onTap()
      else if (hint) AppSnackBar.info(hint)
    },
  }
}
