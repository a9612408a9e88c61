import type { ReactNode } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { SwitchRow } from '@/shared/widgets/rows/SwitchRow'
import type { ChatRule } from './ChatEditor'
import { chatEditorProvider, type EditedChat } from './chatEditorProvider'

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
    <SwitchRow
      icon={icon}
      title={localized(title)}
      subtitle={localized(subtitle)}
      on={rules[rule] !== inverted}
      disabled={disabled || sending !== undefined}
      onChange={(on) => void editor.change(rule, on !== inverted)}
    />
  )
}
