import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import { Button } from '@/shared/widgets/Button'
import { startGateProvider } from '../startGateProvider'
import styles from './RequiredUpdateView.module.css'
import { openRelease } from './updateDialogs'
import { updateTexts } from './updateTexts'

/** In place of the client while its version is too old. Coming back to it checks again, too. */
export function RequiredUpdateView({ name }: { name: string }) {
  useLanguage()
  const { checkAgain } = useNotifier(startGateProvider)
  const { required, isChecking } = useWatch(startGateProvider)
  if (!required) return null
  const { message, currentVersion, targetVersion, url } = required
  return (
    <main className={styles.page}>
      <img src="/icon.svg" alt="" width={72} height={72} />
      <h1 className={styles.name}>{name}</h1>
      <p className={styles.message}>{message}</p>
      <p className={styles.versions}>
        <span>{fill(localized(updateTexts.current), { version: currentVersion })}</span>
        <span>{fill(localized(updateTexts.target), { version: targetVersion })}</span>
      </p>
      {url && (
        <Button wide onClick={() => void openRelease(url)}>
          {localized(updateTexts.update)}
        </Button>
      )}
      <Button wide look={url ? 'text' : 'filled'} busy={isChecking} onClick={checkAgain}>
        {localized(url ? updateTexts.isUpdated : updateTexts.checkAgain)}
      </Button>
    </main>
  )
}
