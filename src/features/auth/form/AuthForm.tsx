import {
  createContext,
  type FormEvent,
  type KeyboardEvent,
  type ReactNode,
  useContext,
  useEffect,
  useRef,
} from 'react'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { isForInputMethod } from '@/shared/utils/isForInputMethod'
import type { Notice } from './FormNotifier'

const NoticeContext = createContext<Notice | undefined>(undefined)

/** What the form has to say about one of its fields, or without a name about itself. */
export function useNotice(field?: string): Notice | undefined {
  const notice = useContext(NoticeContext)
  return notice?.field === field ? notice : undefined
}

interface Props {
  notice: Notice | undefined
  onSubmit: () => void
  className?: string
  children: ReactNode
}

/** Leads the focus through its fields: to the next one on Enter, to the one that needs another look. */
export function AuthForm({ notice, onSubmit, className, children }: Props) {
  const form = useRef<HTMLFormElement>(null)
  useEffect(() => {
    const field = notice?.field && form.current?.elements.namedItem(notice.field)
    if (field instanceof HTMLInputElement) field.focus()
  }, [notice])

  const submit = (event: FormEvent) => {
    event.preventDefault()
    closeKeyboard()
    onSubmit()
  }

  return (
    <NoticeContext value={notice}>
      <form ref={form} className={className} noValidate onSubmit={submit} onKeyDown={goToNextField}>
        {children}
      </form>
    </NoticeContext>
  )
}

function goToNextField(event: KeyboardEvent<HTMLFormElement>): void {
  const field = event.target
  if (event.key !== 'Enter' || isForInputMethod(event)) return
  if (!(field instanceof HTMLInputElement) || field.enterKeyHint !== 'next') return
  event.preventDefault()
  const fields = fieldsOf(event.currentTarget)
  const next = fields[fields.indexOf(field) + 1]
  // Below the last one there is still something to read and to agree to.
  if (next) next.focus()
  else closeKeyboard()
}

function fieldsOf(form: HTMLFormElement | null): HTMLInputElement[] {
  return [...(form?.elements ?? [])].filter((element) => element instanceof HTMLInputElement)
}
