import type { PointerEvent } from 'react'

export type PenEvent = PointerEvent<HTMLCanvasElement>

const ratio = () => window.devicePixelRatio || 1

/** Documents are white, so a signature is too, and no dark page shows through it. */
export function whiten(canvas: HTMLCanvasElement) {
  const context = canvas.getContext('2d')
  context?.save()
  context?.resetTransform()
  context?.fillRect(0, 0, canvas.width, canvas.height)
  context?.restore()
}

/** Makes the surface as fine as the screen shows it. */
export function prepare(canvas: HTMLCanvasElement, height: number) {
  canvas.width = canvas.offsetWidth * ratio()
  canvas.height = height * ratio()
  const context = canvas.getContext('2d')
  context?.scale(ratio(), ratio())
  const ink = { lineWidth: 2.2, lineCap: 'round', strokeStyle: '#0f172a', fillStyle: '#ffffff' }
  Object.assign(context ?? {}, ink)
  whiten(canvas)
}

/** Where the pen is. A phone that was turned has stretched the drawing since. */
function placeOf({ currentTarget: canvas, clientX, clientY }: PenEvent) {
  const { left, top, width } = canvas.getBoundingClientRect()
  return [((clientX - left) * canvas.width) / ratio() / width, clientY - top] as const
}

export function startLine(event: PenEvent) {
  const context = event.currentTarget.getContext('2d')
  context?.beginPath()
  context?.moveTo(...placeOf(event))
}

export function drawLine(event: PenEvent) {
  const context = event.currentTarget.getContext('2d')
  context?.lineTo(...placeOf(event))
  context?.stroke()
  // Begin a new line here: drawing the whole line again would thicken it.
  startLine(event)
}
