import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import type { LibraryAlbum } from '@/platform/photoLibrary'
import { useClose } from '@/shared/router/page'
import { showSheet } from '@/shared/widgets/showDialog'
import AlbumIcon from '~icons/ic/outline-photo-library'
import CheckIcon from '~icons/ic/round-check'
import { LibraryThumbnail } from '../library/LibraryThumbnail'
import styles from './pickAlbum.module.css'

/** Lets the user choose among the albums of the device. */
export const pickAlbum = (albums: readonly LibraryAlbum[], current: LibraryAlbum | undefined) =>
  showSheet<LibraryAlbum>(<AlbumList albums={albums} current={current} />)

interface Props {
  albums: readonly LibraryAlbum[]
  current: LibraryAlbum | undefined
}

function AlbumList({ albums, current }: Props) {
  useLanguage()
  const close = useClose<LibraryAlbum>()
  return (
    <div className={styles.sheet}>
      <h2 className={styles.title}>
        {localized({ zhCN: '选择相册', zhTW: '選擇相簿', en: 'Choose Album' })}
      </h2>
      {albums.map((album) => (
        <button
          key={album.id}
          type="button"
          className={styles.album}
          aria-current={album.id === current?.id}
          onClick={() => close(album)}
        >
          <span className={styles.cover}>
            {album.first ? <LibraryThumbnail id={album.first} /> : <AlbumIcon />}
          </span>
          <span className={styles.texts}>
            <span className={styles.name}>{album.name}</span>
            <span className={styles.count}>{fill(localized(items), { count: album.count })}</span>
          </span>
          {album.id === current?.id && <CheckIcon className={styles.check} />}
        </button>
      ))}
    </div>
  )
}

const items = { zhCN: '{count} 项', zhTW: '{count} 項', en: '{count} items' }
