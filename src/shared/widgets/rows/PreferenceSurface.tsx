import type { ComponentProps } from 'react'
import { FormCanvas } from '../FormCanvas'
import { Page } from '../Page'
import styles from './PreferenceSurface.module.css'

interface Props extends ComponentProps<typeof Page> {
  /** Its bar is white on dark in every theme. */
  inverse?: boolean
}

/** A page of settings. */
export function PreferenceSurface({ inverse = false, ...page }: Props) {
  return (
    <FormCanvas className={inverse ? `${styles.surface} ${styles.inverse}` : styles.surface}>
      <Page {...page} />
    </FormCanvas>
  )
}
