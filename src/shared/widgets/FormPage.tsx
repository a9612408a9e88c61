import type { ComponentProps } from 'react'
import { FormCanvas } from './FormCanvas'
import { Page } from './Page'

/** A page whose cards and rows stand out from their canvas, as on profiles. */
export function FormPage(props: ComponentProps<typeof Page>) {
  return (
    <FormCanvas>
      <Page {...props} />
    </FormCanvas>
  )
}
