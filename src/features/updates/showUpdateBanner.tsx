import { createRoot } from 'react-dom/client'
import { localized } from '@/core/i18n/localized'
import type { HotUpdateProgress } from '@/domain/updates/HotUpdateSdkAdapter'
import styles from './UpdateBanner.module.css'

/** Tells on all pages how far the download is, and takes no taps from them. */
export function showUpdateBanner() {
  const place = document.createElement('div')
  document.body.append(place)
  const root = createRoot(place)
  const update = (progress?: HotUpdateProgress) => root.render(<UpdateBanner progress={progress} />)
  update()
  const remove = () => {
    root.unmount()
    place.remove()
  }
  return { update, remove }
}

function UpdateBanner({ progress }: { progress: HotUpdateProgress | undefined }) {
  const { fraction, speedLabel } = progress ?? {}
  return (
    <div className={styles.banner}>
      <p className={styles.line}>
        <span>{localized(title)}</span>
        {fraction !== undefined && <span>{Math.floor(fraction * 100)}%</span>}
        <span>{speedLabel}</span>
      </p>
      <progress value={fraction} aria-label={localized(title)} />
    </div>
  )
}

const title = { zhCN: '安卓更新', zhTW: '安卓更新', en: 'Android update' }
