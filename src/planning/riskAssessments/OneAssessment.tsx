/*
 * Loads one assessment by its id and hands it to the children function, which then draws the whole
 * page; until then a titled page shows the loading state or the error.
 */
import { useCallback, useState, type ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { methodStatementRepository } from '../methodStatementRepository'
import type { RiskAssessment } from '../riskAssessmentRecords'

export interface ShownAssessment {
  assessment: RiskAssessment
  /** Why it could not be read again. */
  failure: string
  reload: () => Promise<void>
  /** Moves with each reload, for what became of the record. */
  changes: number
}

interface OneAssessmentProps {
  id: string
  /** Of the page, until the assessment is there. */
  title: string
  children: (loaded: ShownAssessment) => ReactNode
}

export function OneAssessment({ id, title, children }: OneAssessmentProps) {
  const { t } = useTranslation('methodStatements')
  const [changes, setChanges] = useState(0)
  const { value, failure, loading, reload } = useLoaded(() => methodStatementRepository.getRiskAssessment(id))
  // The count goes up only after the reload has finished, so whoever reacts to it finds the record
  // already read again. A reload that throws leaves it unchanged.
  const refresh = useCallback(async () => {
    await reload()
    setChanges((before) => before + 1)
  }, [reload])

  // Tested before the failure: while there is a value, a failed reload reaches the children as
  // text and does not replace the page.
  if (value) return children({ assessment: value, failure, reload: refresh, changes })
  return (
    <PageLayout title={title}>
      {loading ? <LoadingState /> : <ErrorMessage>{failure || t('loadError')}</ErrorMessage>}
    </PageLayout>
  )
}
