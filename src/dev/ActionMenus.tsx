import type { MouseEvent } from 'react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { Button } from '@/shared/widgets/Button'
import { type MobileAction, showActionSheet } from '@/shared/widgets/MobileActionSheet'
import { showQuickActions } from '@/shared/widgets/showQuickActions'
import ChannelIcon from '~icons/ic/outline-campaign'
import ScanIcon from '~icons/ic/outline-qr-code-scanner'
import CopyIcon from '~icons/ic/round-content-copy'
import GroupIcon from '~icons/ic/round-group-add'
import FriendIcon from '~icons/ic/round-person-add'
import styles from './showComponents.module.css'

export function ActionMenus() {
  return (
    <section>
      <h2>showActionSheet, showQuickActions</h2>
      <div className={styles.row}>
        <Button look="outlined" onClick={leave}>
          Question
        </Button>
        <Button look="outlined" onClick={choose}>
          Choice
        </Button>
        <Button look="outlined" onClick={more}>
          Many
        </Button>
        <Button look="outlined" onClick={create}>
          Quick actions
        </Button>
      </div>
    </section>
  )
}

function leave() {
  void showActionSheet({
    title: 'Leave this group?',
    message: 'You will no longer receive new messages after leaving.',
    actions: [{ label: 'Leave', destructive: true, onTap: () => AppSnackBar.success('Left') }],
  })
}

async function choose() {
  const size = await showActionSheet({
    actions: ['Small', 'Medium', 'Large'].map((label) => ({
      label,
      isCurrent: label === 'Medium',
      onTap: () => label,
    })),
  })
  if (size) AppSnackBar.info(size)
}

function more() {
  const actions = Array.from(
    { length: 14 },
    (_, index): MobileAction => ({
      label: `Copy number ${index + 1}`,
      icon: <CopyIcon />,
      onTap: () => AppSnackBar.info(`${index + 1}`),
    }),
  )
  void showActionSheet({ actions })
}

async function create({ currentTarget }: MouseEvent<HTMLButtonElement>) {
  const chosen = await showQuickActions(
    currentTarget,
    [
      { key: 'group', icon: <GroupIcon />, label: 'Create group' },
      { key: 'friend', icon: <FriendIcon />, label: 'Add friend' },
      { key: 'scan', icon: <ScanIcon />, label: 'Scan' },
    ],
    [{ key: 'channel', icon: <ChannelIcon />, label: 'New channel' }],
  )
  if (chosen) AppSnackBar.info(chosen)
}
