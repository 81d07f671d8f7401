/*
 * Draws a report link's QR code on an offscreen canvas, square by square, and hands it over as a
 * PNG download.
 */
import { encodeQR } from 'qr'
import { downloadBlob } from '@/documents/downloadBlob'
import { buildReportUrl, type ReportLink } from '../workerReportRepository'

/**
 * The least width in pixels; the picture usually comes out a little wider.
 */
const WIDTH = 360

/** Saves a link's code as a picture that any printer takes. */
export async function saveQrPicture({ token, label }: ReportLink) {
  const squares = encodeQR(buildReportUrl(token), 'raw', { border: 1 })
  // Whole pixels keep the edges sharp: 35 squares give 360 / 35, rounded up to 11, and a picture
  // 385 wide.
  const side = Math.ceil(WIDTH / squares.length)
  const canvas = new OffscreenCanvas(side * squares.length, side * squares.length)
  const drawing = canvas.getContext('2d')!
  // A canvas starts transparent, so the white has to be painted before the dark squares.
  drawing.fillStyle = '#fff'
  drawing.fillRect(0, 0, canvas.width, canvas.height)
  drawing.fillStyle = '#000'
  squares.forEach((line, y) =>
    line.forEach((isDark, x) => {
      if (isDark) drawing.fillRect(x * side, y * side, side, side)
    }),
  )
  const name = label.replace(/[^A-Za-z0-9]+/g, '_') || 'site'
  downloadBlob(await canvas.convertToBlob({ type: 'image/png' }), `report-qr-${name}.png`)
}
