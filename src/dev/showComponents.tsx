import { useState } from 'react'
import { createRoot } from 'react-dom/client'
import { createContainer } from '@/core/container/Container'
import { ContainerScope } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { languageProvider } from '@/core/i18n/languageProvider'
import { NavigatorView } from '@/shared/router/NavigatorView'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { Button } from '@/shared/widgets/Button'
import { Checkbox } from '@/shared/widgets/Checkbox'
import { confirm } from '@/shared/widgets/DialogContent'
import { IconButton } from '@/shared/widgets/IconButton'
import { Menu } from '@/shared/widgets/Menu'
import { Page } from '@/shared/widgets/Page'
import { RoundTick } from '@/shared/widgets/RoundTick'
import { SnackBarHost } from '@/shared/widgets/SnackBarHost'
import { Spinner } from '@/shared/widgets/Spinner'
import { showSheet } from '@/shared/widgets/showDialog'
import { TextField } from '@/shared/widgets/TextField'
import ThemeIcon from '~icons/ic/outline-brightness-6'
import MoreIcon from '~icons/ic/round-more-vert'
import RefreshIcon from '~icons/ic/round-refresh'
import SearchIcon from '~icons/ic/round-search'
import { ActionMenus } from './ActionMenus'
import { Avatars } from './Avatars'
import { ChatBackgrounds } from './ChatBackgrounds'
import { ConversationForms } from './ConversationForms'
import { Cropping } from './Cropping'
import { Emoji } from './Emoji'
import { Lists } from './Lists'
import { Names } from './Names'
import { Pictures } from './Pictures'
import { Rows } from './Rows'
import { StatusViews } from './StatusViews'
import styles from './showComponents.module.css'

/** Every shared component, in both themes: look here before you write another. */
export async function showComponents(): Promise<void> {
  const container = createContainer()
  await container.notifier(languageProvider).loaded
  document.documentElement.dataset.theme = 'light'
  rootNavigator.setPages([{ page: <Gallery /> }])
  createRoot(document.getElementById('root') as HTMLElement).render(
    <ContainerScope container={container}>
      <NavigatorView navigator={rootNavigator} />
      <SnackBarHost />
    </ContainerScope>,
  )
}

function Gallery() {
  const [dark, setDark] = useState(false)
  const switchTheme = (on: boolean) => {
    document.documentElement.dataset.theme = on ? 'dark' : 'light'
    setDark(on)
  }
  return (
    <Page
      title="Components"
      actions={
        <IconButton icon={<ThemeIcon />} label="Change theme" onClick={() => switchTheme(!dark)} />
      }
    >
      <div className={styles.gallery}>
        <Buttons />
        <Fields />
        <Overlays />
        <ActionMenus />
        <StatusViews />
        <Rows />
        <Lists />
        <Names />
        <Avatars />
        <ChatBackgrounds />
        <Cropping />
        <ConversationForms />
        <Emoji />
        <Pictures />
      </div>
    </Page>
  )
}

function Buttons() {
  return (
    <section>
      <h2>Button, IconButton, Spinner</h2>
      <div className={styles.row}>
        <Button>Filled</Button>
        <Button busy>Busy</Button>
        <Button disabled>Disabled</Button>
        <Button destructive>Delete</Button>
        <Button look="outlined" icon={<RefreshIcon />}>
          Outlined
        </Button>
        <Button look="text">Text</Button>
        <IconButton icon={<SearchIcon />} label="Search" />
        <Spinner />
      </div>
    </section>
  )
}

function Fields() {
  const [name, setName] = useState('')
  const [on, setOn] = useState(true)
  return (
    <section>
      <h2>TextField, Checkbox, RoundTick</h2>
      <TextField label="Name" placeholder="Your name" value={name} onChange={setName} />
      <TextField value="ab" onChange={() => {}} error="At least 3 characters" />
      <div className={styles.row}>
        <RoundTick type="checkbox" aria-label="Choose" checked={on} onChange={() => setOn(!on)} />
        <Checkbox checked={on} onChange={setOn}>
          Remember me
        </Checkbox>
        <Checkbox checked onChange={() => {}} disabled>
          Disabled
        </Checkbox>
      </div>
    </section>
  )
}

function Overlays() {
  const ask = async () => {
    const yes = await confirm({
      title: 'Leave group?',
      message: 'You can join again.',
      agree: 'Leave',
    })
    AppSnackBar.info(yes ? 'Left' : 'Stayed')
  }
  const entries = [
    { label: 'Search', icon: <SearchIcon />, onSelect: () => AppSnackBar.success('Search') },
    { label: 'Delete', destructive: true, onSelect: () => AppSnackBar.warning('Deleted') },
  ]
  return (
    <section>
      <h2>Dialog, sheet, menu, snack bar</h2>
      <div className={styles.row}>
        <Button look="outlined" onClick={ask}>
          Dialog
        </Button>
        <Button
          look="outlined"
          onClick={() => void showSheet(<p className={styles.sheet}>Drag me away</p>)}
        >
          Sheet
        </Button>
        <Button
          look="outlined"
          onClick={() =>
            void showSheet(<p className={styles.sheet}>Drag me up and down</p>, {
              heights: [0.5, 0.9],
            })
          }
        >
          Sheet with heights
        </Button>
        <Button look="outlined" onClick={() => AppSnackBar.show('A plain message')}>
          Snack bar
        </Button>
        <Menu trigger={<IconButton icon={<MoreIcon />} label="More" />} entries={entries} />
      </div>
    </section>
  )
}
