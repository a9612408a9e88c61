import { localized } from '@/core/i18n/localized'
import { showDialog } from '@/shared/widgets/showDialog'
import SelectTextIcon from '~icons/ic/round-text-fields'
import type { MessageAction } from '../MessageAction'
import { copiedText } from '../messageRules'
import { SelectableText } from '../SelectableText'

export const selectText: MessageAction = {
  icon: <SelectTextIcon />,
  label: () => localized({ zhCN: '选择文字', zhTW: '選取文字', en: 'Select text' }),
  isOffered: (message) => message.type === 'text' && copiedText(message) !== undefined,
  run: ({ content }) => void showDialog(<SelectableText text={content} />),
}
