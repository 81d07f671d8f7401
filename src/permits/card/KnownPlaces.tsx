import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { formatMoment } from '@/core/formatMoment'
import { recordPage } from '@/core/recordPages'
import { TranslatedParts } from '@/core/TranslatedParts'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Notice } from '@/ui/Notice'
import { knownWords } from '../knownWords'
import type { KnownPlaces as Known } from '../permitRecords'

/** What somebody has written of a place, in a line that begins with it: another place may have a similar name. */
export function KnownLines({ known: { places = [], count = 0 } }: { known: Partial<Known> }) {
  const { t, i18n } = useTranslation(['permits', 'hse'])
  return (
    <>
      {places.map(({ area, since, kind, typed = '', typedAr, recordType, id }) => {
        const words = <TranslatedParts text={knownWords(i18n.language, { kind, typed, typedAr })} />
        const page = id && recordPage(recordType, id)
        return (
          <li key={`${since} ${recordType} ${typed}`}>
            <DotLine>
              {area && <TranslatedText text={area} />}
              {formatMoment(since, i18n.language, 'short')}
              {page ? <Link to={page}>{words}</Link> : words}
            </DotLine>
          </li>
        )
      })}
      {count > places.length && <li>{t('register.more', { count: count - places.length })}</li>}
    </>
  )
}

/** The same for whoever moves locks, or signs for another shift. */
export function KnownPlaces({ known }: { known: Partial<Known> | null | undefined }) {
  const { t } = useTranslation('permits')
  return (
    known && (
      <Notice tone="danger" title={t('warnings.title')}>
        <ul>
          <KnownLines known={known} />
        </ul>
      </Notice>
    )
  )
}
