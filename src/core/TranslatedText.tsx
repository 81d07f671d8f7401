import type { CSSProperties, ElementType } from 'react'
import { useTranslatedText } from './useTranslatedText'

interface TranslatedTextProps {
  text?: string | null
  as?: ElementType
  style?: CSSProperties
  className?: string
}

/** Shows what somebody wrote in the reader's language; hovering shows what was written. */
export function TranslatedText({ text, as: Element = 'span', style, className }: TranslatedTextProps) {
  const shown = useTranslatedText(text)
  if (!text) return null
  const translated = shown === text ? {} : { title: text, 'data-translated': true }
  return (
    <Element className={className} style={{ whiteSpace: 'pre-wrap', ...style }} {...translated}>
      <bdi>{shown}</bdi>
    </Element>
  )
}
