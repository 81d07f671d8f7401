import { TranslatedText } from './TranslatedText'

/** A fact that somebody typed, in the reader's language; nothing where there is none. */
export const typedText = (text: string | null) => text && <TranslatedText text={text} />
