import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { useAddress } from '@/shared/widgets/crop/useAddress'
import { DialogContent } from '@/shared/widgets/DialogContent'
import { CoverPicture } from './CoverPicture'
import styles from './CoverPreview.module.css'

/** Asks whether this shall be the cover; without a picture, the default one. */
export function CoverPreview({ picture }: { picture: Blob | undefined }) {
  useLanguage()
  const close = useClose<boolean>()
  const actions = (
    <>
      <Button look="text" onClick={() => close(false)}>
        {text('cancel')}
      </Button>
      <Button look="text" onClick={() => close(true)}>
        {localized(agree)}
      </Button>
    </>
  )
  return (
    <DialogContent title={localized(picture ? preview : restore)} actions={actions}>
      <div className={styles.frame}>
        {picture ? <ChosenPicture picture={picture} /> : <CoverPicture picture={undefined} />}
      </div>
    </DialogContent>
  )
}

function ChosenPicture({ picture }: { picture: Blob }) {
  return <CoverPicture picture={useAddress(picture)} />
}

const agree = { zhCN: '确定', zhTW: '確定', en: 'Confirm' }
const preview = { zhCN: '封面预览', zhTW: '封面預覽', en: 'Preview' }
const restore = {
  zhCN: '恢复默认封面？',
  zhTW: '恢復預設封面？',
  en: 'Restore default cover?',
}
