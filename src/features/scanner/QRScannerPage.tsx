import { useEffect, useRef } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { CameraProblem } from '@/platform/scanning/ScanCamera'
import { AppBar } from '@/shared/widgets/AppBar'
import { Button } from '@/shared/widgets/Button'
import { IconButton } from '@/shared/widgets/IconButton'
import { Spinner } from '@/shared/widgets/Spinner'
import LampOffIcon from '~icons/ic/round-flash-off'
import LampOnIcon from '~icons/ic/round-flash-on'
import GalleryIcon from '~icons/ic/round-photo-library'
import ScannerIcon from '~icons/ic/round-qr-code-scanner'
import styles from './QRScannerPage.module.css'
import { scannerProvider } from './ScannerNotifier'
import { cameraProblems, scannerTexts } from './scannerTexts'
import { useScanning } from './useScanning'

/** Reads codes with the camera, or from a picture of the device. */
export function QRScannerPage() {
  useLanguage()
  const video = useRef<HTMLVideoElement>(null)
  const scanner = useNotifier(scannerProvider)
  const { stream, problem, isLit } = useWatch(scannerProvider)
  const { isBusy, scanPicture, retry } = useScanning(video)
  useEffect(() => {
    if (video.current) video.current.srcObject = stream ?? null
  }, [stream])
  const actions = (
    <>
      <IconButton
        icon={<GalleryIcon />}
        label={localized(scannerTexts.gallery)}
        disabled={isBusy}
        onClick={() => void scanPicture()}
      />
      <IconButton
        icon={isLit ? <LampOnIcon /> : <LampOffIcon />}
        label={localized(isLit ? scannerTexts.lampOff : scannerTexts.lampOn)}
        disabled={isLit === undefined}
        onClick={() => void scanner.toggleLamp()}
      />
    </>
  )
  return (
    <div className={styles.page}>
      <AppBar title={localized(scannerTexts.title)} actions={actions} />
      <div className={styles.view}>
        {problem ? (
          <Problem
            problem={problem}
            isBusy={isBusy}
            onRetry={retry}
            onGallery={() => void scanPicture()}
          />
        ) : (
          <>
            <video ref={video} className={styles.video} autoPlay muted playsInline />
            <div className={styles.frame} />
            <div className={styles.foot} role="status">
              {isBusy && <Spinner />}
              <p className={styles.aim}>{localized(scannerTexts.aim)}</p>
              <p className={styles.hint}>{localized(scannerTexts.hint)}</p>
            </div>
          </>
        )}
      </div>
    </div>
  )
}

interface ProblemProps {
  problem: CameraProblem
  isBusy: boolean
  onRetry: () => void
  onGallery: () => void
}

function Problem({ problem, isBusy, onRetry, onGallery }: ProblemProps) {
  return (
    <div className={styles.problem} role="alert">
      <ScannerIcon />
      <p className={styles.aim}>
        {problem === 'hidden' ? text('pictures_hidden') : localized(cameraProblems[problem])}
      </p>
      <div className={styles.buttons}>
        <Button look="outlined" onClick={onRetry}>
          {localized(scannerTexts.retry)}
        </Button>
        <Button disabled={isBusy} onClick={onGallery}>
          {localized(scannerTexts.gallery)}
        </Button>
      </div>
    </div>
  )
}
