import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { useClose } from '@/shared/router/page'
import { followArrowKeys } from '@/shared/utils/followArrowKeys'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'
import styles from './SolidColorDialog.module.css'

const colors = [
  '#dfe7eb',
  '#cce5d6',
  '#e5dfd0',
  '#d8d0e5',
  '#d0e0e5',
  '#e5d0d8',
  '#f5f5f5',
  '#e8e8e8',
]

interface Props {
  /** The dialog stays open when it answers false. */
  onChoose: (color: string) => Promise<boolean>
}

/** Offers a few colours for the background of conversations. */
export function SolidColorDialog({ onChoose }: Props) {
  useLanguage()
  const close = useClose()
  const choose = async (color: string) => {
    if (await onChoose(color)) close()
  }
  const cancel = (
    <Button look="text" onClick={() => close()}>
      {text('cancel')}
    </Button>
  )
  return (
    <DialogContent title={localized(title)} actions={cancel}>
      <div ref={followArrowKeys} className={styles.colors}>
        {colors.map((color, index) => (
          <button
            key={color}
            type="button"
            className={styles.color}
            style={{ background: color }}
            aria-label={`${localized(aColor)} ${index + 1}`}
            onClick={() => void choose(color)}
          />
        ))}
      </div>
    </DialogContent>
  )
}

const title = { zhCN: '选择纯色背景', zhTW: '選擇純色背景', en: 'Choose a Solid Background' }
const aColor = { zhCN: '颜色', zhTW: '顏色', en: 'Colour' }
