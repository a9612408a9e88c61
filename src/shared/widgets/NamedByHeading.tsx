import { useEffect, useId } from 'react'

/** Gives a dialog its heading as name. Stands after the content, which may come late. */
export function NamedByHeading({ dialog }: { dialog: HTMLElement | null }) {
  const id = useId()
  useEffect(() => {
    const heading = dialog?.querySelector('h1, h2')
    if (!heading) return
    heading.id ||= id
    dialog?.setAttribute('aria-labelledby', heading.id)
  }, [dialog, id])
  return null
}
