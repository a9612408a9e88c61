import { useEffect, useState } from 'react'

/** An address under which the page can show these bytes, as long as the view lives. */
export function useAddress(picture: Blob): string {
  const [address] = useState(() => URL.createObjectURL(picture))
  useEffect(() => () => URL.revokeObjectURL(address), [address])
  return address
}
