import { type FormEvent, useState } from 'react'
import { useClose } from '@/shared/router/page'
import { Button } from '../Button'
import styles from './ConversationTextEditor.module.css'
import { FormField } from './FormField'

export interface TextEditing {
  title: string
  hint: string
  initialValue: string
  cancelLabel: string
  confirmLabel: string
  /** Otherwise a text of spaces only cannot be confirmed. Default true. */
  allowEmpty?: boolean
  /** In characters as a reader counts them. */
  maxLength?: number
  multiline?: boolean
}

export function ConversationTextEditor(editing: TextEditing) {
  const { title, hint, initialValue, cancelLabel, confirmLabel, maxLength, multiline } = editing
  const close = useClose<string>()
  const [value, setValue] = useState(initialValue)
  const text = value.trim()
  const isAccepted = text !== '' || (editing.allowEmpty ?? true)

  const submit = (event: FormEvent) => {
    event.preventDefault()
    if (isAccepted) close(text)
  }

  return (
    <form className={styles.editor} onSubmit={submit}>
      <h2 className={styles.title}>{title}</h2>
      <FormField
        value={value}
        onChange={setValue}
        hint={hint}
        maxLength={maxLength}
        multiline={multiline}
        enterKeyHint={multiline ? 'enter' : 'done'}
        autoFocus
        onFocus={({ target }) => target.setSelectionRange(value.length, value.length)}
      />
      <div className={styles.actions}>
        <Button look="text" onClick={() => close()}>
          {cancelLabel}
        </Button>
        <Button type="submit" className={styles.confirm} disabled={!isAccepted}>
          {confirmLabel}
        </Button>
      </div>
    </form>
  )
}
