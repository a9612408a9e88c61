import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { showPage } from '@/testing/startClient'
import { WebLinkText } from './WebLinkText'

test('links are set apart from the text, and a tap on one concerns nothing else', async () => {
  const tapped = vi.fn()
  const text = 'See www.a.example, or (https://b.example).'
  showPage(
    createContainer(),
    <button type="button" onClick={tapped}>
      <WebLinkText text={text} plain={(piece) => <i>{piece}</i>} />
    </button>,
  )
  await expect.element(page.getByRole('button')).toHaveTextContent(text)
  const links = page.getByRole('link').elements()
  expect(links.map((link) => link.textContent)).toEqual(['www.a.example', 'https://b.example'])

  const opened: string[] = []
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
    this: HTMLAnchorElement,
  ) {
    opened.push(this.href)
  })
  await page.getByText('www.a.example').click()
  expect(opened).toEqual(['https://www.a.example/'])
  expect(tapped).not.toHaveBeenCalled()
})
