/*
 * Draws the row of tabs that switches the library between its two views; the parent holds the
 * selection and changes it through onSelect.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import styles from './LibraryTabs.module.css'

/**
 * The order here is the order on screen. LibraryTab is derived from it, and each entry needs a
 * text under tree.tab.
 */
const TABS = ['REFERENCES', 'FILES'] as const

export type LibraryTab = (typeof TABS)[number]

interface LibraryTabsProps {
  selected: LibraryTab
  onSelect: (tab: LibraryTab) => void
}

export function LibraryTabs({ selected, onSelect }: LibraryTabsProps) {
  const { t } = useTranslation('references')
  return (
    <div role="tablist" className={styles.tabs}>
      {TABS.map((tab) => (
        <Button
          key={tab}
          role="tab"
          aria-selected={tab === selected}
          variant={tab === selected ? 'primary' : 'ghost'}
          size="sm"
          onClick={() => onSelect(tab)}
        >
          {t(`tree.tab.${tab}`)}
        </Button>
      ))}
    </div>
  )
}
