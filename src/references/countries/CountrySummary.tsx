/*
 * Shows two cards for a country: its references counted by status, and the number of its sources.
 * Both come from a single summary, which is loaded again when the country code changes, so the
 * parent only has to pass another code.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { Card } from '@/ui/Card'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { REFERENCE_STATUSES } from '../library/referenceCodes'
import { referenceLibraryService } from '../referenceLibraryService'
import styles from './CountrySummary.module.css'

/** How much of one country's law the library holds. */
export function CountrySummary({ countryCode }: { countryCode: string }) {
  const { t } = useTranslation('references')
  const { value, failure } = useLoaded(
    () => referenceLibraryService.getCountryPackSummary(countryCode),
    [countryCode],
  )
  // Failure is tested before the missing value, since a failed load may have no value either and
  // would otherwise look like endless loading.
  if (failure) return <ErrorMessage>{t('loadError')}</ErrorMessage>
  if (!value) return <LoadingState />
  const { referenceCountsByStatus: counts, sourceCount } = value
  // The summary has a key only for a status that occurs, so no keys means no references.
  const isEmpty = Object.keys(counts).length === 0
  // The rows follow REFERENCE_STATUSES, not the counts, so their order is fixed and a status
  // without references shows 0. With counts of { APPROVED_ACTIVE: 3 }, each other listed status
  // shows 0.
  return (
    <>
      <Card title={t('countryPack.referencesTitle')}>
        {isEmpty ? (
          <Note>{t('countryPack.noReferences')}</Note>
        ) : (
          <dl className={styles.counts}>
            {REFERENCE_STATUSES.map((status) => (
              <div key={status}>
                <dt>{t(`status.${status}`)}</dt>
                <dd>{counts[status] ?? 0}</dd>
              </div>
            ))}
          </dl>
        )}
      </Card>
      <Card title={t('countryPack.sourcesTitle')}>
        {sourceCount === 0 ? (
          <Note>{t('countryPack.noSources')}</Note>
        ) : (
          t('countryPack.sourceCount', { count: sourceCount })
        )}
      </Card>
    </>
  )
}
