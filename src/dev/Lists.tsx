import { useState } from 'react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { delay } from '@/core/utils/delay'
import { AnnouncementTicker } from '@/shared/widgets/AnnouncementTicker'
import { ListCard, ListRow } from '@/shared/widgets/ListRow'
import { PullToRefresh } from '@/shared/widgets/PullToRefresh'
import StarIcon from '~icons/ic/outline-star'

export function Lists() {
  const [pulls, setPulls] = useState(0)
  const refresh = async () => {
    await delay(800)
    setPulls(pulls + 1)
  }
  return (
    <section>
      <h2>ListCard, ListRow, PullToRefresh, AnnouncementTicker</h2>
      <PullToRefresh onRefresh={refresh}>
        <ListCard>
          <ListRow
            leading={<StarIcon />}
            title="Pull me down"
            value={`${pulls} times`}
            onTap={() => AppSnackBar.show('Tapped')}
          />
          <ListRow leading={<StarIcon />} title="Another row" onTap={() => {}} />
        </ListCard>
      </PullToRefresh>
      <AnnouncementTicker text="Always on its way" />
      <AnnouncementTicker text="Still, since there is room for all of it" compact />
    </section>
  )
}
