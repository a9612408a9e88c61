import type { ReactNode } from 'react'
import { text } from '@/core/i18n/text'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import CacheIcon from '~icons/ic/round-cached'
import ImageIcon from '~icons/ic/round-image'
import FileIcon from '~icons/ic/round-insert-drive-file'
import VideoIcon from '~icons/ic/round-videocam'
import styles from './storage.module.css'
import type { StorageInfo } from './storageInfoProvider'
import { storageSizeText } from './storageSizeText'

/** Shows what takes how much room. Answers true when the user wants to clear the cache. */
export async function manageStorage(info: StorageInfo | undefined): Promise<boolean> {
  const isWanted = await showActionSheet({
    title: text('manage_storage_space'),
    preview: info && <Shares info={info} />,
    actions: [{ label: text('clear_all_cache'), destructive: true, onTap: () => true }],
  })
  return isWanted ?? false
}

function Shares({ info }: { info: StorageInfo }) {
  const share = (title: string, icon: ReactNode, bytes: number) => (
    <PreferenceRow icon={icon} title={title} value={storageSizeText(bytes)} />
  )
  return (
    <PreferenceGroup>
      {share(text('images'), <ImageIcon className={styles.images} />, info.imageBytes)}
      {share(text('videos'), <VideoIcon className={styles.videos} />, info.videoBytes)}
      {share(text('other_files'), <FileIcon className={styles.files} />, info.otherBytes)}
      {share(text('cache'), <CacheIcon className={styles.cache} />, info.cacheBytes)}
    </PreferenceGroup>
  )
}
