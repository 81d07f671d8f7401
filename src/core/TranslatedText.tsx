import { Languages } from 'lucide-react'
import { type CSSProperties, type ElementType, type MouseEvent, useCallback, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { directionOf } from './directionOf'
import styles from './TranslatedText.module.css'
import { useTranslatedText } from './useTranslatedText'

const LANGUAGE = { rtl: 'ar', ltr: 'en' }

interface TranslatedTextProps {
  text?: string | null
  as?: ElementType
  style?: CSSProperties
  className?: string
  /** Stands below a heading that shows the same text: only where that is a translation, to let people see what was written. */
  isRepeated?: boolean
}

/**
 * Shows what somebody wrote in the reader's language. Hovering shows what was written, and where nothing hovers, as on a
 * phone, a button does. Inside a link or a button there is none: what it opens shows the text again.
 */
export function TranslatedText(props: TranslatedTextProps) {
  const { text, as: Element = 'span', style, className, isRepeated } = props
  const { t } = useTranslation()
  const translation = useTranslatedText(text)
  const [isOriginal, setOriginal] = useState(false)
  const [isAlone, setAlone] = useState(false)
  const place = useCallback((element: HTMLElement | null) => {
    if (element) setAlone(!element.closest('a, button'))
  }, [])
  const isTranslated = translation !== text
  const shown = isOriginal && text ? text : translation
  const direction = directionOf(shown)
  if (!text || (isRepeated && !isTranslated)) return null
  const handleSwitch = (event: MouseEvent) => {
    // Do not open the row that the text stands in.
    event.stopPropagation()
    setOriginal(!isOriginal)
  }
  return (
    <Element
      className={className}
      style={{ whiteSpace: 'pre-wrap', ...style }}
      {...(isTranslated && { title: text, 'data-translated': true })}
    >
      {/* A voice reads each language in its own way. */}
      <bdi ref={place} dir={direction} lang={direction && LANGUAGE[direction]}>
        {shown}
      </bdi>
      {isTranslated && isAlone && (
        <button
          type="button"
          className={styles.switch}
          aria-pressed={isOriginal}
          aria-label={t('showOriginal')}
          onClick={handleSwitch}
        >
          <Languages size={16} aria-hidden />
        </button>
      )}
    </Element>
  )
}
