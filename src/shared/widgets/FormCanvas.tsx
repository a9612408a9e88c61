import type { ComponentProps } from 'react'
import styles from './FormCanvas.module.css'

/** Fills a page; cards and rows stand out from it. */
export function FormCanvas({ className = '', ...props }: ComponentProps<'div'>) {
  return <div className={`${styles.canvas} ${className}`} {...props} />
}
