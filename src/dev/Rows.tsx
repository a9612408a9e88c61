import { useState } from 'react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useNavigator } from '@/shared/router/page'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { choosePreference } from '@/shared/widgets/rows/choosePreference'
import { confirmSetting } from '@/shared/widgets/rows/confirmSetting'
import { PreferenceCaption } from '@/shared/widgets/rows/PreferenceCaption'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceNote } from '@/shared/widgets/rows/PreferenceNote'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { PreferenceSheet } from '@/shared/widgets/rows/PreferenceSheet'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import { SwitchRow } from '@/shared/widgets/rows/SwitchRow'
import { showSheet } from '@/shared/widgets/showDialog'
import BellIcon from '~icons/ic/outline-notifications'
import styles from './showComponents.module.css'

export function Rows() {
  const navigator = useNavigator()
  return (
    <section>
      <h2>PreferenceCaption, PreferenceGroup, PreferenceRow, PreferenceNote, SwitchRow</h2>
      <div className={styles.rows}>
        <Examples />
      </div>
      <h2>PreferenceSurface, PreferenceSheet, choosePreference, confirmSetting</h2>
      <div className={styles.rows}>
        <PreferenceGroup inset>
          <PreferenceRow title="A page" onTap={() => void navigator.push(<SettingsExample />)} />
          <PreferenceRow
            title="A page with a dark bar"
            onTap={() => void navigator.push(<SettingsExample inverse />)}
          />
          <PreferenceRow title="A sheet" onTap={showExamples} />
          <SizeRow />
          <PreferenceRow
            title="Clear everything"
            titleColor="var(--destructive)"
            onTap={() => void clear()}
          />
        </PreferenceGroup>
      </div>
    </section>
  )
}

function SettingsExample({ inverse }: { inverse?: boolean }) {
  return (
    <PreferenceSurface title="Settings" inverse={inverse}>
      <Examples />
    </PreferenceSurface>
  )
}

function Examples() {
  const [isOn, setOn] = useState(true)
  const tap = () => AppSnackBar.show('Tapped')
  return (
    <>
      <PreferenceCaption text="Messages" />
      <PreferenceGroup>
        <SwitchRow
          icon={<BellIcon />}
          title="Message preview"
          subtitle="Show message text"
          on={isOn}
          onChange={setOn}
        />
        <SwitchRow title="Not known yet" on={undefined} onChange={() => {}} />
        <PreferenceRow title="Tone" value="Coin" onTap={tap} />
        <PreferenceRow
          title="Remark"
          value={'The one from the climbing hall, whom we met again '.repeat(3)}
          onTap={tap}
        />
        <PreferenceRow
          title="Photo"
          trailing={<AvatarWidget name="Ann" size={32} />}
          onTap={tap}
          showChevron
        />
        <PreferenceRow title="Only told" value="8 MB" />
      </PreferenceGroup>
      <PreferenceNote text="What this group is about" />
    </>
  )
}

function showExamples() {
  const tap = () => AppSnackBar.show('Tapped')
  const tones = ['Coin', 'Dew', 'Wood', 'Star', 'Bell', 'Drop', 'Knock', 'Radio', 'Glass', 'Piano']
  const rows = tones.map((tone) => <PreferenceRow key={tone} title={tone} onTap={tap} />)
  void showSheet(<PreferenceSheet title="Tone" rows={rows} />, { bare: true })
}

function SizeRow() {
  const [size, setSize] = useState(14)
  const choose = async () => {
    const options = [12, 14, 16].map((option) => [option, `${option} pixels`] as const)
    setSize((await choosePreference({ title: 'Size', current: size, options })) ?? size)
  }
  return <PreferenceRow title="A choice" value={`${size} pixels`} onTap={() => void choose()} />
}

async function clear() {
  const agreed = await confirmSetting({
    title: 'Clear everything?',
    message: 'Your chats stay.',
    confirmLabel: 'Clear',
    destructive: true,
  })
  AppSnackBar.show(agreed ? 'Cleared' : 'Kept')
}
