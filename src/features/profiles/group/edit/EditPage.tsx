import type { ReactNode } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { hapticTick } from '@/platform/haptics'
import { useBackGuard, useClose } from '@/shared/router/page'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { BackButton } from '@/shared/widgets/AppBar'
import { Button } from '@/shared/widgets/Button'
import { FormPage } from '@/shared/widgets/FormPage'
import { Spinner } from '@/shared/widgets/Spinner'
import { chatEditorProvider, type EditedChat } from './chatEditorProvider'
import styles from './edit.module.css'

interface Props {
  edited: EditedChat
  title: string
  children: ReactNode
}

/** The frame of every page that edits a chat, with the button that saves. */
export function EditPage({ edited, title, children }: Props) {
  const editor = useNotifier(chatEditorProvider(edited))
  const { sending } = useWatch(chatEditorProvider(edited))
  const save = useSave(edited)
  const isChangingRule = sending === 'rule'
  // Whoever left now would not learn whether the rule has changed.
  useBackGuard(() => isChangingRule)
  const canSave = edited.target !== undefined || Object.keys(editor.changes).length > 0
  const button = (
    <Button look="text" busy={sending !== undefined} onClick={() => void save()}>
      {localized(done)}
    </Button>
  )
  const changing = (
    <span className={styles.changing}>
      <Spinner size={20} />
    </span>
  )
  return (
    <FormPage
      title={title}
      leading={<BackButton disabled={isChangingRule} />}
      actions={canSave ? button : isChangingRule && changing}
    >
      <div onTouchMove={closeKeyboard}>{children}</div>
    </FormPage>
  )
}

/** Saves what was changed, and closes the page once that is done. */
export function useSave(edited: EditedChat): () => Promise<void> {
  const editor = useNotifier(chatEditorProvider(edited))
  const close = useClose()
  return async () => {
    const hadChanges = Object.keys(editor.changes).length > 0
    if (!(await editor.save())) return
    close()
    if (!hadChanges) return
    hapticTick('medium')
    AppSnackBar.show(localized(saved))
  }
}

const done = { zhCN: '完成', zhTW: '完成', en: 'Done' }
const saved = { zhCN: '已保存', zhTW: '已儲存', en: 'Saved' }
