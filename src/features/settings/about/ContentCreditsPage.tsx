import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import styles from './ContentCreditsPage.module.css'

/** Where pictures and sounds come from; the same words in every language. */
export function ContentCreditsPage({ title }: { title: string }) {
  return (
    <PreferenceSurface title={title}>
      <article className={styles.document}>
        <h2>素材来源与许可 / Content credits</h2>
        {sections.map(({ heading, paragraphs }) => (
          <section key={heading}>
            <h3>{heading}</h3>
            {paragraphs.map((words) => (
              <p key={words}>{words}</p>
            ))}
          </section>
        ))}
      </article>
    </PreferenceSurface>
  )
}

/** Whoever replaces a file in `public/assets` names its author here. */
const sections = [
  {
    heading: '动态表情 / Animated emoji',
    paragraphs: [
      '本版本的动态表情由项目脚本绘制，未使用第三方素材。绘制方法见 scripts/assets/emoji。',
      'The animated emoji in this version are drawn by the project’s own scripts, without third-party artwork.',
    ],
  },
  {
    heading: '提示音 / Notification sounds',
    paragraphs: [
      '本版本的来电铃声和两种消息提示音由数学波形合成，未采样第三方录音。生成方法见 scripts/assets/tones。',
      'The ringtone and two notification sounds in this version are synthesized from mathematical waveforms, without third-party audio samples.',
    ],
  },
  {
    heading: '用户内容 / User content',
    paragraphs: [
      '用户上传的文字、图片、视频等内容的权利归相应权利人所有。本页不是这些内容的授权证明。涉嫌侵权内容可通过应用内举报反馈。',
      'Rights in user-uploaded content remain with the respective rights holders. This page does not grant a license to that content. Report suspected infringement in the app.',
    ],
  },
]
