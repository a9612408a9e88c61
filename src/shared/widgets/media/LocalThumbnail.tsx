import type { ReactNode } from 'react'
import { useWatch } from '@/core/container/react'
import styles from './LocalThumbnail.module.css'
import { localThumbnailProvider } from './localThumbnailProvider'

interface Props {
  path: string
  /** Stands there while there is nothing to see. */
  placeholder: ReactNode
}

/** A picture of this device, drawn small. It fills its place. */
export function LocalThumbnail({ path, placeholder }: Props) {
  const picture = useWatch(localThumbnailProvider(path))
  if (picture.status !== 'ready') return placeholder
  return <img className={styles.image} src={picture.url} alt="" />
}
