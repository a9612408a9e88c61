import { useLanguage } from '@/core/i18n/languageProvider'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'
import { showDialog } from '@/shared/widgets/showDialog'
import { type GetuiWords, getuiText } from './getuiText'
import { openGetuiPrivacy } from './openGetuiPrivacy'

interface Question {
  readonly title: GetuiWords
  readonly body: GetuiWords
  readonly decline: GetuiWords
  readonly agree: GetuiWords
}

/** Nobody agrees by accident: only the buttons close it. `signal` takes the question back. */
export async function askGetuiConsent(question: Question, signal?: AbortSignal): Promise<boolean> {
  const dialog = <GetuiConsent {...question} />
  return (await showDialog<boolean>(dialog, { dismissible: false, signal })) === true
}

function GetuiConsent({ title, body, decline, agree }: Question) {
  useLanguage()
  const close = useClose<boolean>()
  const actions = (
    <>
      <Button look="text" onClick={() => close(false)}>
        {getuiText(decline)}
      </Button>
      <Button onClick={() => close(true)}>{getuiText(agree)}</Button>
    </>
  )
  return (
    <DialogContent title={getuiText(title)} actions={actions}>
      {getuiText(body)}
      <Button look="text" wide onClick={() => void openGetuiPrivacy()}>
        {getuiText(policy)}
      </Button>
    </DialogContent>
  )
}

const policy = { zh: '个推隐私政策', en: 'Getui privacy policy' }
