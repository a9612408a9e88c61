import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { IconButton } from '@/shared/widgets/IconButton'
import MoreIcon from '~icons/ic/round-more-horiz'

/** The same as a long press on the picture, for those who cannot do that. */
export function MoreButton({ onClick }: { onClick: () => void }) {
  useLanguage()
  return (
    <IconButton icon={<MoreIcon />} label={text('more')} aria-haspopup="dialog" onClick={onClick} />
  )
}
