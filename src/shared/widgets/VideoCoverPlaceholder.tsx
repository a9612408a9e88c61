import MovieIcon from '~icons/ic/outline-movie'
import styles from './VideoCoverPlaceholder.module.css'

/** Fills its place until a video's cover can be shown. */
export function VideoCoverPlaceholder() {
  return (
    <div className={styles.cover}>
      <MovieIcon width={22} height={22} />
    </div>
  )
}
