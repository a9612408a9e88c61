import type { ReactNode } from 'react'
import type { NotifierProvider } from '@/core/container/provider'
import { useNotifier } from '@/core/container/react'
import type { StoredChoice } from '@/core/container/storedProvider'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { useClose } from '@/shared/router/page'
import { storeChoice } from '@/shared/utils/storeChoice'
import { Button } from '@/shared/widgets/Button'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'

/** What one group has in place of the choice for all conversations. */
type OwnChoice<Value> = NotifierProvider<StoredChoice<Value | undefined>>

interface Props<Value> {
  title: string
  ownChoice: OwnChoice<Value> | undefined
  onDone?: () => void
  footer?: ReactNode
  children: ReactNode
}

/** A page on which one part of the look of conversations is chosen. */
export function LookPage<Value>({ title, ownChoice, onDone, footer, children }: Props<Value>) {
  useLanguage()
  const close = useClose()
  const actions = (
    <>
      {ownChoice && <UseDefaultButton choice={ownChoice} />}
      <Button look="text" onClick={onDone ?? (() => close())}>
        {text('done')}
      </Button>
    </>
  )
  return (
    <PreferenceSurface title={title} actions={actions} footer={footer}>
      {children}
    </PreferenceSurface>
  )
}

function UseDefaultButton<Value>({ choice }: { choice: OwnChoice<Value> }) {
  const own = useNotifier(choice)
  const close = useClose()
  const drop = async () => {
    if (await storeChoice(own, undefined)) close()
  }
  return (
    <Button look="text" onClick={() => void drop()}>
      {localized(useDefault)}
    </Button>
  )
}

const useDefault = { zhCN: '跟随默认', zhTW: '跟隨預設', en: 'Use default' }
