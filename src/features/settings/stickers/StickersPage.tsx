import { useEffect, useState } from 'react'
import { useNotifier } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import { TabBar } from '@/shared/widgets/TabBar'
import { InstalledPacks } from './InstalledPacks'
import { OtherPacks } from './OtherPacks'

/** Which stickers the user has, and how they move. */
export function StickersPage() {
  useLanguage()
  const store = useNotifier(emojiStoreProvider)
  const [tab, setTab] = useState(0)
  useEffect(() => void store.load(), [store])
  return (
    <PreferenceSurface title={text('stickers_emoji')}>
      <TabBar
        labels={[text('installed'), text('discover_more')]}
        selected={tab}
        onSelect={setTab}
      />
      {tab === 0 ? <InstalledPacks onDiscover={() => setTab(1)} /> : <OtherPacks />}
    </PreferenceSurface>
  )
}
