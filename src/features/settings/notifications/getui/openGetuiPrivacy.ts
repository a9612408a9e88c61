import { getuiDocs } from '@/core/constants/hosts'
import { openOutside } from '@/platform/openOutside'
import { showNote } from '@/shared/widgets/showNote'

/** Shows the address itself when nothing can open it. */
export async function openGetuiPrivacy(): Promise<void> {
  const url = `${getuiDocs}/privacy/`
  if (!(await openOutside(url).catch(() => false))) await showNote(url)
}
