import { Switch } from '../Switch'
import { ConversationInfoRow } from './ConversationInfoRow'

interface Props {
  title: string
  /** Nothing is known without it, and nothing can be changed. */
  on: boolean | undefined
  onChange: (on: boolean) => void
}

/** A line of an information page that is switched on and off. */
export function ConversationSwitchRow({ title, on, onChange }: Props) {
  const isUnknown = on === undefined
  return (
    <ConversationInfoRow
      title={title}
      trailing={<Switch label={title} on={on ?? false} disabled={isUnknown} onChange={onChange} />}
    />
  )
}
