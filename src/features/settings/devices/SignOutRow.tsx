import { useState } from 'react'
import { useNotifier } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { confirmSetting } from '@/shared/widgets/rows/confirmSetting'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceNote } from '@/shared/widgets/rows/PreferenceNote'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { Spinner } from '@/shared/widgets/Spinner'

export function SignOutRow() {
  useLanguage()
  const auth = useNotifier(authServiceProvider)
  const [isLeaving, setLeaving] = useState(false)
  const signOut = async () => {
    const isAgreed = await confirmSetting({
      title: text('confirm_logout'),
      message: text('logout_hint'),
      confirmLabel: text('logout'),
      destructive: true,
    })
    if (!isAgreed) return
    setLeaving(true)
    await auth.signOutDevice()
  }
  return (
    <>
      <PreferenceGroup>
        <PreferenceRow
          title={text(isLeaving ? 'logging_out' : 'logout')}
          titleColor="var(--destructive)"
          trailing={isLeaving && <Spinner size={18} />}
          onTap={isLeaving ? undefined : () => void signOut()}
        />
      </PreferenceGroup>
      <PreferenceNote text={text('logout_hint')} />
    </>
  )
}
