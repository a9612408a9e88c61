import { useState } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { Spinner } from '@/shared/widgets/Spinner'
import styles from './CustomSplashView.module.css'
import { startGateProvider } from './startGateProvider'

interface Props {
  picture: string
  name: string
}

/** A picture of the service's own, for as long as it says, or until somebody has seen enough. */
export function CustomSplashView({ picture, name }: Props) {
  useLanguage()
  const { showSplash, skipSplash } = useNotifier(startGateProvider)
  const { secondsLeft, isSkipped } = useWatch(startGateProvider)
  const [isBroken, setIsBroken] = useState(false)
  const goWithout = () => {
    setIsBroken(true)
    skipSplash()
  }
  return (
    <div className={styles.splash}>
      {isBroken ? (
        <img src="/icon.svg" alt="" width={120} height={120} />
      ) : (
        <img
          className={styles.picture}
          src={picture}
          alt=""
          onLoad={showSplash}
          onError={goWithout}
        />
      )}
      <p className={styles.name}>{name}</p>
      <Spinner />
      {!isSkipped && (
        <button type="button" className={styles.skip} onClick={skipSplash}>
          {localized(skip)}
          {secondsLeft !== undefined && ` ${secondsLeft}s`}
        </button>
      )}
    </div>
  )
}

const skip = { zhCN: '跳过', zhTW: '跳過', en: 'Skip' }
