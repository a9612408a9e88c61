import type { ReactNode } from 'react'
import { MobileActionSheet } from '../MobileActionSheet'
import { PreferenceGroup } from './PreferenceGroup'

interface Props {
  title: string
  message?: string
  /** `PreferenceRow`s and their like; they scroll when there are many. */
  rows: ReactNode
  cancelLabel?: string
}

/** Rows in a sheet with a way out; shown with `showSheet(…, { bare: true })`. */
export function PreferenceSheet({ title, message, rows, cancelLabel }: Props) {
  return (
    <MobileActionSheet
      title={title}
      message={message}
      preview={<PreferenceGroup>{rows}</PreferenceGroup>}
      actions={[]}
      cancelLabel={cancelLabel}
    />
  )
}
