import encodeQR from 'qr'
import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { override } from '@/core/container/Container'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn } from '../../../server/testing/standIn'
import { actOnCode } from './actOnCode'
import { QRScannerPage } from './QRScannerPage'
import { ScannerNotifier, scannerProvider } from './ScannerNotifier'

const DOT = 8

/** A camera that sees a code on a wall. */
function aCamera(text: string) {
  const rows = encodeQR(text, 'raw', { ecc: 'medium', border: 4 })
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = rows.length * DOT
  const context = canvas.getContext('2d')!
  const draw = () => {
    context.fillStyle = '#ffffff'
    context.fillRect(0, 0, canvas.width, canvas.height)
    context.fillStyle = '#000000'
    rows.forEach((row, y) => {
      row.forEach((isDark, x) => {
        if (isDark) context.fillRect(x * DOT, y * DOT, DOT, DOT)
      })
    })
  }
  draw()
  const timer = setInterval(draw, 50)
  onTestFinished(() => clearInterval(timer))
  const light = vi.fn(async () => {})
  return { stream: canvas.captureStream(20), hasLamp: false, light, close: vi.fn() }
}

async function scan(text: string) {
  const ann = await standIn.newUser()
  const camera = aCamera(text)
  const scanner = new ScannerNotifier(async () => camera)
  const container = await signedInContainer(ann, [override(scannerProvider, scanner)])
  showPage(container, <p>Inbox</p>)
  void rootNavigator.push(<QRScannerPage />)
  return { ann, camera }
}

test('a stranger is introduced before anybody asks them for anything', async () => {
  const ben = await standIn.newUser({ nickname: 'Ben' })
  const { ann, camera } = await scan(`ZINTRA://user/${ben.uuid}`)
  await expect.element(page.getByRole('heading', { name: 'Ben' })).toBeVisible()
  expect(camera.close).toHaveBeenCalled()
  expect(await standIn.requests({ path: '/contacts/add', user: ann })).toEqual([])
  await page.getByRole('button', { name: '查看资料' }).click()
  // Whoever goes back does not return to the scanner.
  await expect.element(page.getByText('扫描二维码')).not.toBeInTheDocument()
  expect(rootNavigator.routes).toHaveLength(2)
})

test('a code that leads out of its address is none, and scanning goes on', async () => {
  const { ann } = await scan('zintra://user/..')
  await expect.element(page.getByText('无法识别')).toBeVisible()
  expect(await standIn.requests({ path: '/user/', user: ann })).toEqual([])
  await expect.element(page.getByText('将二维码放入框内即可自动识别')).toBeVisible()
})

test('nobody is asked about a code whose scanner they have left', async () => {
  const ben = await standIn.newUser()
  const container = await signedInContainer(await standIn.newUser())
  showPage(container, <p>Inbox</p>)
  void rootNavigator.push(<p>Scanner</p>)
  const reading = actOnCode(container, `zintra://user/${ben.uuid}`)
  rootNavigator.pop()
  expect(await reading).toBe(false)
})
