import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { IconButton } from '@/shared/widgets/IconButton'
import { Spinner } from '@/shared/widgets/Spinner'
import DoneIcon from '~icons/ic/round-check'
import SaveIcon from '~icons/ic/round-download'
import { mediaSavingProvider } from '../saving/mediaSavingProvider'
import { type SavedKind, savingTexts } from '../saving/savingTexts'

interface Props {
  source: string
  kind: SavedKind
}

const icons = { idle: <SaveIcon />, saving: <Spinner size={20} />, saved: <DoneIcon /> }

/** Puts a photo or video into the album of the device. */
export function SaveButton({ source, kind }: Props) {
  useLanguage()
  const provider = mediaSavingProvider({ source, kind })
  const state = useWatch(provider)
  const saving = useNotifier(provider)
  return (
    <IconButton
      icon={icons[state]}
      label={localized(savingTexts[kind].label)}
      aria-disabled={state !== 'idle'}
      onClick={() => void saving.save()}
    />
  )
}
