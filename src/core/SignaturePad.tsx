import { useEffect, useImperativeHandle, useRef, type PointerEvent, type Ref } from 'react'
import styles from './SignaturePad.module.css'

export interface SignaturePadHandle {
  /** The drawing as a PNG image; nothing while the pad is empty. */
  toBlob: () => Promise<Blob | null>
  clear: () => void
}

interface SignaturePadProps {
  ref?: Ref<SignaturePadHandle>
  label: string
  clearLabel: string
  height?: number
}

/** Documents are white, so a signature is too, and no dark page shows through it. */
function whiten(canvas: HTMLCanvasElement) {
  const context = canvas.getContext('2d')
  context?.save()
  context?.resetTransform()
  context?.fillRect(0, 0, canvas.width, canvas.height)
  context?.restore()
}

/** As fine as the screen shows it. */
function prepare(canvas: HTMLCanvasElement, height: number) {
  const ratio = window.devicePixelRatio || 1
  canvas.width = canvas.offsetWidth * ratio
  canvas.height = height * ratio
  const context = canvas.getContext('2d')
  context?.scale(ratio, ratio)
  Object.assign(context ?? {}, {
    lineWidth: 2.2,
    lineCap: 'round',
    strokeStyle: '#0f172a',
    fillStyle: '#ffffff',
  })
  whiten(canvas)
}

/** Where the pen is. A phone that was turned has stretched the drawing since. */
function placeOf({ currentTarget: canvas, clientX, clientY }: PointerEvent<HTMLCanvasElement>) {
  const { left, top, width } = canvas.getBoundingClientRect()
  const drawnWidth = canvas.width / (window.devicePixelRatio || 1)
  return [((clientX - left) * drawnWidth) / width, clientY - top] as const
}

function startLine(event: PointerEvent<HTMLCanvasElement>) {
  const context = event.currentTarget.getContext('2d')
  context?.beginPath()
  context?.moveTo(...placeOf(event))
}

export function SignaturePad({ ref, label, clearLabel, height = 160 }: SignaturePadProps) {
  const pad = useRef<HTMLCanvasElement>(null)
  const isEmpty = useRef(true)
  /** The finger that draws; a palm beside it does not. */
  const pen = useRef<number | null>(null)

  useEffect(() => {
    prepare(pad.current!, height)
    isEmpty.current = true
  }, [height])

  function clear() {
    whiten(pad.current!)
    isEmpty.current = true
  }

  useImperativeHandle(ref, () => ({
    toBlob: () =>
      new Promise((resolve) => (isEmpty.current ? resolve(null) : pad.current!.toBlob(resolve, 'image/png'))),
    clear,
  }))

  function handleDown(event: PointerEvent<HTMLCanvasElement>) {
    if (pen.current !== null) return
    pen.current = event.pointerId
    event.currentTarget.setPointerCapture(event.pointerId)
    startLine(event)
  }

  function handleMove(event: PointerEvent<HTMLCanvasElement>) {
    if (event.pointerId !== pen.current) return
    const context = event.currentTarget.getContext('2d')
    context?.lineTo(...placeOf(event))
    context?.stroke()
    // Stroked again and again, the beginning would grow thick.
    startLine(event)
    isEmpty.current = false
  }

  function handleUp(event: PointerEvent<HTMLCanvasElement>) {
    if (event.pointerId === pen.current) pen.current = null
  }

  return (
    <div className={styles.field}>
      <span className={styles.label}>{label}</span>
      <canvas
        ref={pad}
        role="img"
        aria-label={label}
        className={styles.pad}
        style={{ height }}
        onPointerDown={handleDown}
        onPointerMove={handleMove}
        onLostPointerCapture={handleUp}
      />
      <button type="button" className={styles.clear} onClick={clear}>
        {clearLabel}
      </button>
    </div>
  )
}
