import { useState } from 'react'
import { useWatch } from '@/core/container/react'
import { ApiConfig } from '@/domain/api/ApiConfig'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import GlobeIcon from '~icons/ic/round-language'

/** The picture that the server has for the web site's tab, else a globe. */
export function PortalIcon() {
  const reference = useWatch(systemSettingsProvider, ({ value }) => value?.customPortalIconUrl)
  const [broken, setBroken] = useState<string>()
  const address = ApiConfig.getMediaUrl(reference)
  if (!address || address === broken) return <GlobeIcon />
  return <img src={address} alt="" draggable={false} onError={() => setBroken(address)} />
}
