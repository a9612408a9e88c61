import { encodePng } from '../demo/encodePng'
import { RawReply } from '../http/RawReply'
import { open, type Routes } from '../http/Router'

/** What the map services of others would answer. */
export const mapRoutes: Routes = {
  'GET /staticmap.php': open(({ query }) => {
    const place = query.text('center').split(',').map(Number)
    return new RawReply(200, { 'Content-Type': 'image/png' }, drawMap(place))
  }),
  'GET /map/': open(({ query }) => {
    return new RawReply(200, { 'Content-Type': 'text/plain' }, `A map of ${query.text('q')}`)
  }),
}

const land = [236, 233, 220] as const
const road = [255, 255, 255] as const
const river = [164, 204, 228] as const
const pin = [214, 50, 46] as const

/** Streets that differ from place to place, and a pin in the middle. */
function drawMap([latitude = 0, longitude = 0]: number[]): Buffer {
  return encodePng(800, 360, (x, y) => {
    const [across, down] = [(x - 0.5) * 800, (y - 0.5) * 360]
    if (Math.hypot(across, down) < 12) return pin
    if (Math.abs(down - 70 * Math.sin(x * 5 + longitude) - 60) < 14) return river
    const [east, south] = [
      across + down * 0.3 + longitude * 1e4,
      down - across * 0.2 + latitude * 1e4,
    ]
    return Math.abs(east % 130) < 7 || Math.abs(south % 90) < 7 ? road : land
  })
}
