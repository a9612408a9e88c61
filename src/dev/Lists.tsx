import { useState } from 'react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { delay } from '@/core/utils/delay'
import { AnnouncementTicker } from '@/shared/widgets/AnnouncementTicker'
import { PullToRefresh } from '@/shared/widgets/PullToRefresh'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import StarIcon from '~icons/ic/outline-star'

export function Lists() {
  const [pulls, setPulls] = useState(0)
  const refresh = async () => {
    await delay(800)
    setPulls(pulls + 1)
  }
  return (
    <section>
      <h2>PullToRefresh, AnnouncementTicker</h2>
      <PullToRefresh onRefresh={refresh}>
        <PreferenceGroup>
          <PreferenceRow
            icon={<StarIcon />}
            title="Pull me down"
            value={`${pulls} times`}
            onTap={() => AppSnackBar.show('Tapped')}
          />
          <PreferenceRow icon={<StarIcon />} title="Another row" onTap={() => {}} />
        </PreferenceGroup>
      </PullToRefresh>
      <AnnouncementTicker text="Always on its way" />
      <AnnouncementTicker text="Still, since there is room for all of it" compact />
    </section>
  )
}
