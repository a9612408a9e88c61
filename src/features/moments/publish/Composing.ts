import { createContext, type RefObject, useContext } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import type { MomentInWriting } from '@/domain/moments/publishing/MomentWriting'
import { momentWritingProvider } from '@/domain/moments/publishing/momentWritingProvider'
import type { MomentComposeKind } from '@/domain/moments/publishing/WrittenMoment'
import { useIsLeaving } from '@/shared/router/page'
import type { ComposerField } from '@/shared/widgets/writing/ComposerField'

/** What the parts of the page share besides the moment itself. */
interface Composing {
  readonly kind: MomentComposeKind
  /** The text on the screen. */
  readonly field: RefObject<ComposerField | undefined>
  readonly isEmojiOpen: boolean
  readonly showEmoji: (isOpen: boolean) => void
}

const Context = createContext<Composing | undefined>(undefined)

export const ComposingScope = Context.Provider

export function useComposing(): Composing {
  const composing = useContext(Context)
  if (!composing) throw new Error('This view stands outside the page where a moment is written')
  return composing
}

const wholeState = (state: MomentInWriting) => state

/**
 * The moment that is being written here. While it is published only its text can be changed. A page
 * that goes away shows it to the end.
 */
export function useWriting() {
  const { kind } = useComposing()
  const writing = useNotifier(momentWritingProvider(kind))
  const isLeaving = useIsLeaving()
  const { written, uploaded, isAdding, isCoverComing } = useWatch(
    momentWritingProvider(kind),
    wholeState,
    () => isLeaving,
  )
  return { writing, written, isAdding, isCoverComing, isBusy: uploaded !== undefined }
}
