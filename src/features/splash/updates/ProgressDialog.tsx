import { stateProvider } from '@/core/container/provider'
import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import type { HotUpdateProgress } from '@/domain/updates/HotUpdateSdkAdapter'
import { useBackGuard } from '@/shared/router/page'
import { DialogContent } from '@/shared/widgets/DialogContent'
import DownloadIcon from '~icons/ic/outline-file-download'
import styles from './ProgressDialog.module.css'
import { amountText, stageText } from './progressTexts'

/** Of the update that is being installed. */
export const installProgressProvider = stateProvider<HotUpdateProgress | undefined>(() => undefined)

/** Where nobody can count, the bar stands where such a step usually is. */
const usualFractions = { preparing: 0.08, downloading: undefined, applyingPatch: 0.92 }

/** Stays until the work is done: there is nothing else to do meanwhile. */
export function ProgressDialog() {
  const progress = useWatch(installProgressProvider)
  useBackGuard(() => true)
  const fraction = progress ? (progress.fraction ?? usualFractions[progress.phase]) : 0
  return (
    <DialogContent icon={<DownloadIcon />} title={localized(texts.title)} actions={null}>
      <div className={styles.progress}>
        <progress value={fraction} />
        {fraction === undefined ? '--' : `${Math.round(fraction * 100)}%`}
      </div>
      <p>{progress ? stageText(progress) : localized(texts.preparing)}</p>
      <p className={styles.amount}>{progress && amountText(progress)}</p>
    </DialogContent>
  )
}

const texts = {
  title: { zhCN: '正在安装更新', zhTW: '正在安裝更新', en: 'Installing Update' },
  preparing: { zhCN: '正在准备更新...', zhTW: '正在準備更新...', en: 'Preparing update...' },
}
