import type { ComponentProps } from 'react'
import styles from './FormPage.module.css'
import { Page } from './Page'

/** A page whose cards and rows stand out from their canvas, as on profiles. */
export function FormPage(props: ComponentProps<typeof Page>) {
  return (
    <div className={styles.page}>
      <Page {...props} />
    </div>
  )
}
