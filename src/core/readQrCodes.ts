interface QrDetector {
  detect: (picture: HTMLVideoElement) => Promise<{ rawValue: string }[]>
}

/** The browser's own, where it has one that knows QR codes. */
async function findDetector(): Promise<QrDetector> {
  const { BarcodeDetector: Native } = globalThis as { BarcodeDetector?: DetectorClass }
  const formats = await Native?.getSupportedFormats().catch((): string[] => [])
  const Detector = formats?.includes('qr_code') ? Native! : (await import('qr/decode.js')).BarcodeDetector
  return new Detector({ formats: ['qr_code'] })
}

interface DetectorClass {
  new (options: { formats: ['qr_code'] }): QrDetector
  getSupportedFormats: () => Promise<readonly string[]>
}

export const hasCamera = () => Boolean(navigator.mediaDevices?.getUserMedia)

const nextFrame = () => new Promise(requestAnimationFrame)

/**
 * Shows the rear camera's picture in `video` and hands over the text of each QR code in it, until one is the wanted one or
 * `signal` ends it; then the camera goes off. Fails when there is no camera or nobody may use it.
 */
export async function readQrCodes(
  video: HTMLVideoElement,
  isWanted: (text: string) => boolean,
  signal: AbortSignal,
): Promise<void> {
  const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'environment' } })
  try {
    const detector = await findDetector()
    video.srcObject = stream
    await video.play().catch(() => {})
    while (!signal.aborted) {
      const codes = await detector.detect(video).catch(() => [])
      const text = codes.find(({ rawValue }) => rawValue)?.rawValue
      if (text && !signal.aborted && isWanted(text)) return
      await nextFrame()
    }
  } finally {
    for (const track of stream.getTracks()) track.stop()
  }
}
