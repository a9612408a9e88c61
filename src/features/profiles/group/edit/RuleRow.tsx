import type { ReactNode } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { Switch } from '@/shared/widgets/Switch'
import type { ChatRule } from './ChatEditor'
import { chatEditorProvider, type EditedChat } from './chatEditorProvider'
import styles from './edit.module.css'

export interface RuleLook {
  readonly rule: ChatRule
  readonly title: Texts
  readonly subtitle: Texts
  readonly icon?: ReactNode
  /** The switch is on while the rule is not. */
  readonly isInverted?: boolean
}

interface Props extends RuleLook {
  edited: EditedChat
  disabled?: boolean
}

/** One thing that is allowed or not. */
export function RuleRow({ edited, rule, title, subtitle, icon, isInverted, disabled }: Props) {
  const editor = useNotifier(chatEditorProvider(edited))
  const { rules, sending } = useWatch(chatEditorProvider(edited))
  const inverted = isInverted ?? false
  return (
    <label className={styles.row}>
      {icon && <span className={styles.icon}>{icon}</span>}
      <span className={styles.words}>
        <span>{localized(title)}</span>
        <span className={styles.subtitle}>{localized(subtitle)}</span>
      </span>
      <Switch
        label={localized(title)}
        on={rules[rule] !== inverted}
        disabled={disabled || sending !== undefined}
        onChange={(on) => void editor.change(rule, on !== inverted)}
      />
    </label>
  )
}
