import { useShownTexts } from './useShownTexts'

interface OfferedTextsProps {
  /** Which the field names as its `list`. */
  id: string
  texts: string[]
}

/** What a text field offers, in the reader's language. It takes the stored words, by which records find each other. */
export function OfferedTexts({ id, texts }: OfferedTextsProps) {
  const shown = useShownTexts(texts)
  return (
    <datalist id={id}>
      {texts.map((text, place) => (
        <option key={text} value={text}>
          {shown[place]}
        </option>
      ))}
    </datalist>
  )
}
