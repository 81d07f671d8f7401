import { Languages } from 'lucide-react'
import { type CSSProperties, type ElementType, type MouseEvent, useCallback, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { wholeNumbers } from '@/ui/phoneNumbers'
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
 * Shows what somebody wrote in the reader's language, behind a sign that it is a translation: a long text is cut off at its end.
 * The sign is a button that shows what was written. Inside a link, a button or the heading of a fold it only stands there.
 */
export function TranslatedText(props: TranslatedTextProps) {
  const { text, as: Element = 'span', style, className, isRepeated } = props
  const { t } = useTranslation()
  const translation = useTranslatedText(text)
  const [isOriginal, setOriginal] = useState(false)
  const [isAlone, setAlone] = useState(false)
  const place = useCallback((element: HTMLElement | null) => {
    if (element) setAlone(!element.closest('a, button, summary'))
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
      {isTranslated && !isAlone && <Languages size={16} aria-hidden className={styles.sign} />}
      {/* A voice reads each language in its own way. */}
      <bdi ref={place} dir={direction} lang={direction && LANGUAGE[direction]}>
        {wholeNumbers(shown)}
      </bdi>
    </Element>
  )
}
