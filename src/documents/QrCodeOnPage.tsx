import { useCallback, useState } from 'react'
import { whenOpened } from '@/core/fetchedParts'

const QrCode = whenOpened(async () => (await import('./QrCode')).QrCode)

/** A code on a page. What draws it is fetched when somebody gets to see it, and not while it is folded away. */
export function QrCodeOnPage({ text, size }: { text: string; size: number }) {
  const [isSeen, setSeen] = useState(!('IntersectionObserver' in window))
  const watch = useCallback((place: HTMLElement | null) => {
    if (!place || !('IntersectionObserver' in window)) return undefined
    const observer = new IntersectionObserver(([entry]) => entry!.isIntersecting && setSeen(true))
    observer.observe(place)
    return () => observer.disconnect()
  }, [])
  return (
    <div ref={watch} style={{ minWidth: size, minHeight: size }}>
      {isSeen && <QrCode text={text} size={size} />}
    </div>
  )
}
