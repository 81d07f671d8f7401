/*
 * Follows a worker's card from the desk to the phone at a toolbox talk. The desk downloads the
 * card as a PDF, `picturePages` turns it into dots, and `holdBeforeCamera` feeds those to the
 * phone's page as its camera. After the scan, the same talk is used to record a second worker by
 * signature, with the upload held back while a third is chosen.
 */
import { readFile } from 'node:fs/promises'
import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { type PagePicture, picturePages } from './printedPages'
import { drawOn, expectUsable, PHONE, signIn, TEXTS, visit } from './visitor'

const WELDER = 'مصطفى النجار'

/** Has the page's camera look at this picture, a little askew. */
const holdBeforeCamera = (page: Page, { width, height, dots }: PagePicture) =>
  page.evaluate(
    ([cardWidth, cardHeight, bytes]) => {
      const card = new OffscreenCanvas(cardWidth, cardHeight)
      // The dots cross into the page as base64 text; `atob` gives one character per byte, and each
      // becomes a colour value again.
      const colours = Uint8ClampedArray.from(atob(bytes), (byte) => byte.charCodeAt(0))
      card.getContext('2d')!.putImageData(new ImageData(colours, cardWidth, cardHeight), 0, 0)
      const scene = document.createElement('canvas')
      Object.assign(scene, { width: 640, height: 480 })
      const view = scene.getContext('2d')!
      // Redrawing every 50 ms keeps new frames coming. The transform is reset first, or each shift
      // and turn would add to the last and the card would wander out of view.
      setInterval(() => {
        view.resetTransform()
        view.fillStyle = '#776'
        view.fillRect(0, 0, 640, 480)
        view.translate(180, 20)
        view.rotate(0.08)
        view.drawImage(card, 0, 0, 310, 440)
      }, 50)
      // Replaces the camera for this page only, so it must happen before the page asks for one.
      navigator.mediaDevices.getUserMedia = async () => scene.captureStream()
    },
    [width, height, Buffer.from(dots).toString('base64')] as const,
  )

test('a worker who lacks a competence stands out, and is present by his printed card or his own signature', async () => {
  const { workforce } = TEXTS.en
  const desk = await visit('/workers', { acceptDownloads: true })
  await signIn(desk, 'admin')
  await desk.getByRole('button', { name: workforce.workers.views.GAPS }).click()
  const entry = desk.getByRole('button', { name: new RegExp(`${WELDER}.*Fire watch training`) })
  await entry.click()
  // Takes the pointer off the entry, so that the page is not judged in its hovered state.
  await desk.mouse.move(0, 0)
  await expectUsable(desk)
  const [download] = await Promise.all([
    desk.waitForEvent('download'),
    desk.getByRole('button', { name: workforce.workers.card }).click(),
  ])
  expect(download.suggestedFilename()).toBe('worker-card-W-102.pdf')
  // Only the first page is used, at two dots to a point, which leaves the card more detail than
  // the 310 by 440 it is drawn at.
  const [card] = await picturePages(await readFile(await download.path()), 2)

  const phone = await visit('/toolbox-talks', { viewport: PHONE, language: 'ar' })
  const { toolbox } = TEXTS.ar.workforce
  await signIn(phone, 'supervisor')
  await phone.getByRole('button', { name: /العمل بجوار الماء/ }).click()
  await holdBeforeCamera(phone, card!)
  await phone.getByRole('button', { name: toolbox.openCamera }).click()
  await phone.getByText(toolbox.present.replace('{{name}}', WELDER)).waitFor()
  // The card is still there, and its worker is not recorded again.
  await phone.getByRole('button', { name: toolbox.stopCamera }).click()
  // The next one comes while the first is still being recorded, and has not signed yet.
  await phone.getByRole('button', { name: toolbox.methods.SIGNATURE, exact: true }).click()
  const worker = phone.getByLabel(toolbox.worker)
  await worker.selectOption({ label: 'Ahmed Mostafa · W-103' })
  await drawOn(phone.locator('canvas'))
  // Catches one storage request and leaves it unanswered until `continue()`. Later uploads pass
  // untouched because of `times: 1`.
  const stored = new Promise<Route>((resolve) =>
    phone.route('**/storage/v1/object/**', resolve, { times: 1 }),
  )
  await phone.getByRole('button', { name: toolbox.record }).click()
  const signature = await stored
  await worker.selectOption({ label: 'Khaled Ibrahim · W-105' })
  await signature.continue()
  // The first worker leaves the list once recorded, so this wait marks the end of the held
  // recording.
  await worker.getByText('Ahmed Mostafa').waitFor({ state: 'detached' })
  // The pad is not drawn on again. Asking for a signature here proves that the first worker's
  // strokes were not kept for the next.
  await phone.getByRole('button', { name: toolbox.record }).click()
  await phone.getByRole('status').getByText(TEXTS.ar.hseRegisters.signatureRequired).waitFor()
  await expectUsable(phone)
})
