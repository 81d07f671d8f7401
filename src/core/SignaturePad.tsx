/*
 * Lets somebody sign on a canvas and gives the parent, through the ref, a handle to read or wipe
 * the drawing. The pen reports to `isEmpty`, which decides whether `toBlob` exports an image or
 * gives null.
 */
import { useEffect, useImperativeHandle, useRef, type Ref } from 'react'
import { LinkButton } from '@/ui/LinkButton'
import { prepare, whiten } from './signaturePad/canvas'
import { usePen } from './signaturePad/usePen'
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

/** Takes a signature by finger, pen or mouse. */
export function SignaturePad({ ref, label, clearLabel, height = 160 }: SignaturePadProps) {
  const surface = useRef<HTMLCanvasElement>(null)
  const isEmpty = useRef(true)
  const pen = usePen(() => (isEmpty.current = false))

  // After a change of height the pad counts as empty, so `toBlob` gives null until the pen reports
  // again.
  useEffect(() => {
    prepare(surface.current!, height)
    isEmpty.current = true
  }, [height])

  function clear() {
    whiten(surface.current!)
    isEmpty.current = true
  }

  function toBlob() {
    return new Promise<Blob | null>((resolve) =>
      isEmpty.current ? resolve(null) : surface.current!.toBlob(resolve, 'image/png'),
    )
  }

  // Made once: both functions reach the canvas and `isEmpty` through refs, so the first ones never
  // go stale.
  useImperativeHandle(ref, () => ({ toBlob, clear }), [])

  return (
    <div className={styles.field}>
      <span className={styles.label}>{label}</span>
      <canvas
        {...pen}
        ref={surface}
        role="img"
        aria-label={label}
        className={styles.pad}
        style={{ height }}
      />
      <LinkButton onClick={clear}>{clearLabel}</LinkButton>
    </div>
  )
}
