import i18next from 'i18next'
import type { ReactElement } from 'react'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { withPatience } from '@/core/patience'
import { layOutPages } from './rendering/layOutPages'
import styles from './rendering/page.module.css'
import { writePdf } from './rendering/writePdf'

/** Dots for each of the page's 96 to the inch: sharp on paper, and small enough to send from a site. */
const SHARPNESS = 2
const A4 = { width: 595.28, height: 841.89 }

/** A copy of what React makes of it, which may be taken apart. */
function toElement(content: ReactElement) {
  const container = document.createElement('div')
  const root = createRoot(container)
  flushSync(() => root.render(content))
  const element = container.firstElementChild?.cloneNode(true)
  root.unmount()
  if (!element) throw new Error('')
  return element as HTMLElement
}

/** Pictures have no height before they are there. One that does not arrive is left out. */
const awaitPictures = (element: HTMLElement) =>
  Promise.all(
    Array.from(element.querySelectorAll('img'), async (picture) => {
      await withPatience(picture.decode().catch(() => {}))
      if (!picture.naturalWidth) picture.remove()
    }),
  )

/** Compressed without a loss, text takes less room than as a JPEG, and has clean edges. */
async function compress(canvas: HTMLCanvasElement) {
  const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
  const colours = new Uint8Array((data.length / 4) * 3)
  for (let from = 0, to = 0; from < data.length; from += 4, to += 3) {
    colours[to] = data[from]!
    colours[to + 1] = data[from + 1]!
    colours[to + 2] = data[from + 2]!
  }
  const compressed = new Blob([colours]).stream().pipeThrough(new CompressionStream('deflate'))
  return new Uint8Array(await new Response(compressed).arrayBuffer())
}

async function toPicture(page: HTMLElement, snapdom: typeof import('@zumer/snapdom').snapdom) {
  // Lines must break where they broke when the pages were filled.
  const options = { scale: SHARPNESS, dpr: 1, backgroundColor: '#fff', reconcile: true }
  const canvas = await snapdom.toCanvas(page, options)
  return { ...A4, pixels: { width: canvas.width, height: canvas.height }, colours: await compress(canvas) }
}

/**
 * Makes a PDF of A4 pages in the interface language. Where a page ends, no line is cut. Throws when it cannot be made,
 * without a message where there is nothing to tell the user but that.
 */
export async function makePdf(content: ReactElement, title: string): Promise<Blob> {
  const { snapdom } = await import('@zumer/snapdom')
  const place = document.createElement('div')
  place.className = styles.place!
  document.body.append(place)
  try {
    const element = toElement(content)
    await awaitPictures(element)
    const pages = layOutPages(place, element, (page, of) => i18next.t('common:page', { page, pages: of }))
    const pictures = []
    for (const page of pages) pictures.push(await toPicture(page, snapdom))
    return writePdf(pictures, { title, language: i18next.language })
  } finally {
    place.remove()
  }
}
