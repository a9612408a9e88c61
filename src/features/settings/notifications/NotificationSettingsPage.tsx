import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { PreferenceCaption } from '@/shared/widgets/rows/PreferenceCaption'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import { AlertSwitch } from './AlertSwitch'
import styles from './notifications.module.css'
import { ResetRow } from './ResetRow'
import { SystemSection } from './SystemSection'
import { ToneSection } from './ToneSection'

/** What calls the user, and how. */
export function NotificationSettingsPage() {
  useLanguage()
  return (
    <PreferenceSurface title={text('notifications_and_sounds')}>
      <div className={styles.page}>
        <SystemSection />
        <PreferenceCaption text={text('message_notifications')} />
        <PreferenceGroup>
          <AlertSwitch name="messageNotification" title={text('private_messages')} />
          <AlertSwitch name="groupNotification" title={text('group_messages')} />
          <AlertSwitch name="channelNotification" title={text('channel_messages')} />
          <AlertSwitch
            name="momentNotification"
            title={text('moment_notifications')}
            subtitle={text('likes_comments_replies')}
          />
        </PreferenceGroup>
        <PreferenceCaption text={text('notification_content')} />
        <PreferenceGroup>
          <AlertSwitch
            name="showPreview"
            title={text('show_message_preview')}
            subtitle={text('show_message_in_notification')}
          />
        </PreferenceGroup>
        <ToneSection />
        <PreferenceCaption text={text('in_app_notifications')} />
        <PreferenceGroup>
          <AlertSwitch name="inAppSound" title={text('in_app_sound')} />
          <AlertSwitch name="inAppVibrate" title={text('in_app_vibration')} />
        </PreferenceGroup>
        <ResetRow />
      </div>
    </PreferenceSurface>
  )
}
