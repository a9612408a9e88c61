import { type ChatBackground, gradientBackground } from '@/domain/appearance/ChatBackground'
import { ChatBackgroundWidget } from '@/shared/widgets/chatBackground/ChatBackgroundWidget'
import styles from './showComponents.module.css'

const picture = 'assets/images/backgrounds/auth_welcome.png'

const backgrounds: readonly ChatBackground[] = [
  { type: 'solid', isCustom: false },
  { type: 'solid', color: '#cfe3d8', isCustom: true },
  { type: 'pattern', isCustom: true },
  gradientBackground(4),
  { type: 'image', imagePath: picture, isCustom: true },
]

export function ChatBackgrounds() {
  return (
    <section>
      <h2>ChatBackgroundWidget</h2>
      <div className={styles.row}>
        {backgrounds.map((background, index) => (
          <div key={index} style={{ position: 'relative', width: 60, height: 130 }}>
            <ChatBackgroundWidget background={background} />
          </div>
        ))}
      </div>
    </section>
  )
}
