import { useEffect, useRef } from 'react'
import styles from './QrCamera.module.css'
import { readQrCodes } from './readQrCodes'

interface QrCameraProps {
  /** Answers whether the code is the one that was looked for; otherwise the camera goes on. */
  onRead: (text: string) => boolean
  /** There is no camera, or nobody may use it. */
  onFailure: () => void
}

/** The camera's picture, in which QR codes are looked for. The camera is on for as long as this is shown. */
export function QrCamera({ onRead, onFailure }: QrCameraProps) {
  const video = useRef<HTMLVideoElement>(null)
  const handlers = useRef({ onRead, onFailure })
  useEffect(() => {
    handlers.current = { onRead, onFailure }
  })
  useEffect(() => {
    const closing = new AbortController()
    readQrCodes(video.current!, (text) => handlers.current.onRead(text), closing.signal).catch(() => {
      if (!closing.signal.aborted) handlers.current.onFailure()
    })
    return () => closing.abort()
  }, [])
  return <video ref={video} muted playsInline className={styles.picture} />
}
