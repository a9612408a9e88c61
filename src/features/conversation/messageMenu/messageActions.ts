import { addEmoji } from './actions/addEmoji'
import { copy } from './actions/copy'
import { edit } from './actions/edit'
import { favorite } from './actions/favorite'
import { forward } from './actions/forward'
import { pin } from './actions/pin'
import { recall } from './actions/recall'
import { remove } from './actions/remove'
import { reply } from './actions/reply'
import { select } from './actions/select'
import { selectText } from './actions/selectText'
import { transcribe } from './actions/transcribe'
import type { MessageAction } from './MessageAction'

/** What can be done with a message, in the order of its menu. */
export const messageActions = {
  copy,
  forward,
  favorite,
  addEmoji,
  select,
  reply,
  selectText,
  transcribe,
  edit,
  pin,
  recall,
  remove,
} satisfies Record<string, MessageAction>
