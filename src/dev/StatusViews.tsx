import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import {
  EmptyState,
  ErrorState,
  LoadingState,
  MobileStatusView,
} from '@/shared/widgets/MobileStatusView'
import { ChatListSkeletonItem } from '@/shared/widgets/ShimmerLoading'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import { VideoCoverPlaceholder } from '@/shared/widgets/VideoCoverPlaceholder'
import styles from './showComponents.module.css'

export function StatusViews() {
  return (
    <section>
      <h2>EmptyState, ErrorState, LoadingState, MobileStatusView</h2>
      <EmptyState title="No contacts found" />
      <ErrorState message="Check your network" onRetry={() => AppSnackBar.info('Again')} />
      <LoadingState />
      <MobileStatusView title="Page not found" />
      <h2>SocialEmptyState</h2>
      <SocialEmptyState title="No common groups yet" subtitle="Groups that both are in" />
      <h2>ChatListSkeletonItem, VideoCoverPlaceholder</h2>
      <ChatListSkeletonItem />
      <div className={styles.cover}>
        <VideoCoverPlaceholder />
      </div>
    </section>
  )
}
