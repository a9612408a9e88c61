import { useState } from 'react'
import GlobeIcon from '~icons/ic/round-language'
import { useWatch } from '../../../core/container/react'
import { ApiConfig } from '../../../core/services/api/ApiConfig'
import { systemSettingsProvider } from '../../../core/services/api/systemSettingsProvider'

/** The picture that the server has for the web site's tab, else a globe. */
export function PortalIcon() {
  const reference = useWatch(systemSettingsProvider, ({ value }) => value?.customPortalIconUrl)
  const [broken, setBroken] = useState<string>()
  const address = ApiConfig.getMediaUrl(reference)
  if (!address || address === broken) return <GlobeIcon />
  return <img src={address} alt="" draggable={false} onError={() => setBroken(address)} />
}
