import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import styles from './storage.module.css'
import type { StorageInfo } from './storageInfoProvider'
import { storageSizeText } from './storageSizeText'

interface Props {
  info: StorageInfo | undefined
  /** In place of the total while there is no `info`. */
  unknown: string
}

/** How much room the client takes, and for what. */
export function UsageOverview({ info, unknown }: Props) {
  useLanguage()
  const shares = [
    { name: text('images'), bytes: info?.imageBytes ?? 0, color: styles.images },
    { name: text('videos'), bytes: info?.videoBytes ?? 0, color: styles.videos },
    { name: text('files'), bytes: info?.otherBytes ?? 0, color: styles.files },
    { name: text('cache'), bytes: info?.cacheBytes ?? 0, color: styles.cache },
  ]
  const total = shares.reduce((sum, { bytes }) => sum + bytes, 0)
  return (
    <div className={styles.overview}>
      <p className={styles.total}>
        {text('used_storage_space')}
        <strong>{info ? storageSizeText(total) : unknown}</strong>
      </p>
      <div className={styles.bar}>
        {shares.map(({ name, bytes, color }) => (
          <span key={name} className={color} style={{ flexGrow: bytes }} />
        ))}
        <span style={{ flexGrow: total * 4 || 1 }} />
      </div>
      <div className={styles.legend}>
        {shares.map(({ name, bytes, color }) => (
          <p key={name} className={color}>
            {name}
            <span className={styles.size}>{storageSizeText(bytes)}</span>
          </p>
        ))}
      </div>
    </div>
  )
}
