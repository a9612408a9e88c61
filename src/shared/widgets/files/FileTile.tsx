import type { CSSProperties } from 'react'
import CheckIcon from '~icons/ic/round-check'
import DownloadingIcon from '~icons/ic/round-downloading'
import styles from './FileTile.module.css'
import { fileKindOf } from './fileKindOf'

interface Props {
  name: string
  status: 'away' | 'coming' | 'here'
  /** Of a download, 0 to 1. */
  progress: number
}

/** The icon of a file; around it a ring that closes while the file comes in. */
export function FileTile({ name, status, progress }: Props) {
  const { Icon, color } = fileKindOf(name)
  const style: CSSProperties & Record<'--kind', string> = { '--kind': color }
  return (
    <span className={styles[status]} style={style}>
      {status === 'coming' ? <DownloadingIcon /> : <Icon />}
      {status === 'coming' && (
        <svg className={styles.ring} viewBox="0 0 48 48" aria-hidden="true">
          <circle cx="24" cy="24" r="22" />
          <circle cx="24" cy="24" r="22" pathLength="1" strokeDasharray={`${progress} 1`} />
        </svg>
      )}
      {status === 'here' && <CheckIcon className={styles.check} />}
    </span>
  )
}
