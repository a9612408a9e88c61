import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { AndroidNotificationSettingsService } from '@/domain/alerts/AndroidNotificationSettingsService'
import { platformName } from '@/platform/shell'
import { PreferenceCaption } from '@/shared/widgets/rows/PreferenceCaption'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceNote } from '@/shared/widgets/rows/PreferenceNote'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { AlertSwitch } from './AlertSwitch'
import { ToneRow } from './ToneRow'

export function ToneSection() {
  useLanguage()
  return (
    <>
      <PreferenceCaption text={text('sound_and_vibration')} />
      <PreferenceGroup>
        <AlertSwitch name="soundEnabled" title={text('notification_sound')} />
        <ToneRow kind="message" />
        <ToneRow kind="voice" />
        <ToneRow kind="video" />
        <AlertSwitch
          name="momentSound"
          title={text('moment_sound')}
          subtitle={text('likes_comments_play_sound')}
        />
        <AlertSwitch name="vibrateEnabled" title={text('vibration')} />
      </PreferenceGroup>
      {platformName() === 'android' && <SystemTones />}
    </>
  )
}

/** In the background the phone itself calls the user. */
function SystemTones() {
  useLanguage()
  return (
    <>
      <PreferenceNote text={localized(texts.note)} />
      <PreferenceGroup>
        <ChannelRow title={localized(texts.messages)} calls={false} />
        <ChannelRow title={localized(texts.calls)} calls />
      </PreferenceGroup>
    </>
  )
}

function ChannelRow({ title, calls }: { title: string; calls: boolean }) {
  useLanguage()
  return (
    <PreferenceRow
      title={title}
      subtitle={localized(texts.inSystem)}
      onTap={() => void AndroidNotificationSettingsService.openChannel({ calls })}
    />
  )
}

const texts = {
  note: {
    zhCN: '以上铃声用于应用内提醒。锁屏和后台通知、系统来电界面的铃声由系统管理。',
    zhTW: '以上鈴聲用於應用程式內提醒。鎖定畫面、背景通知及系統來電鈴聲由系統管理。',
    en: 'These tones apply in the app. Your device manages background, lock screen and system call sounds.',
  },
  messages: { zhCN: '后台消息提示音', zhTW: '背景訊息提示音', en: 'Background messages' },
  calls: { zhCN: '后台来电邀请铃声', zhTW: '背景來電邀請鈴聲', en: 'Background call invites' },
  inSystem: {
    zhCN: '在系统通知中设置',
    zhTW: '在系統通知中設定',
    en: 'Manage in system notifications',
  },
} satisfies Record<string, Texts>
