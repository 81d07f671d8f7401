import { expect, test } from 'vitest'
import { DESK, expectUsable, PHONE, signIn, TEXTS, visit } from './visitor'

const DEVICES = [
  { language: 'en', theme: 'light', viewport: PHONE },
  { language: 'ar', theme: 'light', viewport: DESK },
  { language: 'ar', theme: 'dark', viewport: PHONE },
  { language: 'en', theme: 'dark', viewport: DESK },
] as const

const ACCOUNT_PAGES = ['/welcome', '/login', '/forgot-password', '/reset-password', '/accept-invitation']

test.each(DEVICES)(
  'everyone can read and use every page: $language, $theme, $viewport.width',
  async (device) => {
    const page = await visit('/', device)
    for (const path of ACCOUNT_PAGES) {
      await page.goto(path)
      await page.getByRole('heading', { level: 1 }).waitFor()
      await expectUsable(page)
    }
    await page.goto('/tasks')
    await signIn(page, 'supervisor')
    await page.getByLabel(TEXTS[device.language].tasks.searchLabel).waitFor()
    await expectUsable(page)
    await page.goto('/dashboard')
    await page.getByText(TEXTS[device.language].dashboard.sec.noStarScore).waitFor()
    await expectUsable(page)
  },
)

test('the header keeps every button on screen, however wide the window is', async () => {
  const page = await visit('/dashboard', { viewport: PHONE })
  await signIn(page, 'owner')
  await page.getByRole('button', { name: TEXTS.en.shell.notificationsLabel }).waitFor()
  const buttons = page.getByRole('banner').getByRole('button')
  const findBeyond = () =>
    buttons.evaluateAll((all) =>
      all
        .filter((button) => {
          const { left, right } = button.getBoundingClientRect()
          return left < 0 || right > innerWidth
        })
        .map((button) => button.ariaLabel),
    )
  for (let { width } = PHONE; width <= DESK.width; width += 40) {
    await page.setViewportSize({ ...DESK, width })
    await expect.poll(findBeyond, { message: `${width} pixels` }).toEqual([])
  }
})
