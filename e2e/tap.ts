import type { Page } from 'playwright'

/** Taps a button of the page in front; one that is still leaving the screen may have the same. */
export const tap = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).and(page.locator(':not([inert] *)')).tap()
