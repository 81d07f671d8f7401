import { Suspense, useState, type ReactNode } from 'react'
import { keepOnDevice, readFromDevice } from '@/core/deviceStorage'
import { Card } from '@/ui/Card'
import { FoldMark } from '@/ui/FoldMark'
import styles from './sections.module.css'

interface CollapsibleSectionProps {
  /** By which the device remembers it. */
  id: string
  title: ReactNode
  defaultOpen?: boolean
  children: ReactNode
}

/** Stays as its user left it, on this device. */
export function CollapsibleSection({ id, title, defaultOpen = true, children }: CollapsibleSectionProps) {
  const key = `norva_dash_${id}`
  const [isOpen, setOpen] = useState(() => {
    const stored = readFromDevice(key)
    return stored === null ? defaultOpen : stored === '1'
  })

  function handleToggle() {
    keepOnDevice(key, isOpen ? '0' : '1')
    setOpen(!isOpen)
  }

  return (
    <Card>
      <button type="button" className={styles.toggle} aria-expanded={isOpen} onClick={handleToggle}>
        <FoldMark />
        {title}
      </button>
      {isOpen && (
        <div className={styles.content}>
          <Suspense fallback={null}>{children}</Suspense>
        </div>
      )}
    </Card>
  )
}
