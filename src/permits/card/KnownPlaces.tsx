/*
 * Turns what has been recorded of a place into list items, with the words of each entry, its area
 * and its time. The same items can also come inside a notice, whose tone is taken from the places
 * themselves. The notice draws nothing for null or undefined, while the bare items treat a missing
 * list as empty and a missing count as zero.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { formatMoment } from '@/core/formatMoment'
import { recordPage } from '@/core/recordPages'
import { TranslatedParts } from '@/core/TranslatedParts'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Notice } from '@/ui/Notice'
import { knownWords } from '../knownWords'
import { type KnownPlaces as Known, toneOf } from '../permitRecords'

/** What somebody has written of a place, and of which: another one may have a similar name. */
export function KnownLines({ known: { places = [], count = 0 } }: { known: Partial<Known> }) {
  const { t, i18n } = useTranslation(['permits', 'hse'])
  // The count may be higher than the number of places given: with 3 places and a count of 8, the
  // last item speaks of 5 more.
  return (
    <>
      {places.map(({ area, since, kind, typed = '', typedAr, recordType, id }) => {
        const words = <TranslatedParts text={knownWords(i18n.language, { kind, typed, typedAr })} />
        // An entry without an id has no page to lead to, and its words then stand as plain text.
        const page = id && recordPage(recordType, id)
        return (
          <li key={`${since} ${recordType} ${typed}`}>
            <DotLine>
              {page ? <Link to={page}>{words}</Link> : words}
              {area && <TranslatedText text={area} />}
              {formatMoment(since, i18n.language, 'short')}
            </DotLine>
          </li>
        )
      })}
      {count > places.length && <li>{t('register.more', { count: count - places.length })}</li>}
    </>
  )
}

/** The same for whoever moves locks, or signs for another shift. */
export const KnownPlaces = ({ known }: { known: Partial<Known> | null | undefined }) =>
  known && (
    <Notice tone={toneOf(known.places)}>
      <ul>
        <KnownLines known={known} />
      </ul>
    </Notice>
  )
