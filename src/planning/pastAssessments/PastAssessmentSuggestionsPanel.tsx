/*
 * Suggests hazards from earlier assessments for the steps of this one, and takes over those that
 * are ticked. The rows and the statement's work steps become the steps to match, the library is
 * loaded in the reader's language, and the matches between them are shown step by step. Ticks are
 * held as keys rather than as matches, so they are looked up again in the current matches on each
 * render. After a takeover the ticks are cleared and the parent is told through onApplied.
 */
import { useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { TranslatedText } from '@/core/TranslatedText'
import { isArabic } from '@/core/translations'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { methodStatementRepository } from '../methodStatementRepository'
import { raLibraryRepository } from '../raLibraryRepository'
import type { RiskAssessment } from '../riskAssessmentRecords'
import { isOpenToEdit } from '../riskAssessments/hazardSteps'
import { matchPastAssessments, type PastMatch } from './matchPastAssessments'
import styles from './pastAssessments.module.css'
import { stepsToMatch } from './stepsToMatch'
import { SuggestionLine } from './SuggestionLine'
import { isTakenOver, takeOver } from './takeOver'

/**
 * The step is part of the key so that one entry suggested under two steps can be ticked for each
 * on its own.
 */
const keyOf = ({ stepId, entry }: PastMatch) => `${stepId}|${entry.id}`

interface PanelProps {
  assessment: RiskAssessment
  onApplied: () => Promise<unknown>
}

/** What earlier assessments knew of similar steps, for this one to take over. */
export function PastAssessmentSuggestionsPanel({ assessment, onApplied }: PanelProps) {
  const { t, i18n } = useTranslation('methodStatements')
  const lang = isArabic(i18n.language) ? 'ar' : 'en'
  const { id, methodStatementId, rows } = assessment
  const { value: statement } = useLoaded(
    () => methodStatementRepository.getMethodStatement(methodStatementId),
    [methodStatementId],
  )
  const { value: library } = useLoaded(() => raLibraryRepository.listEntries(lang), [lang, id])
  // An assessment's own entries are left out, or it would be offered its own hazards. The result
  // stays undefined until the library is loaded, which is how the panel tells loading from an
  // empty library.
  const entries = useMemo(() => library?.filter(({ sourceId }) => sourceId !== id), [library, id])
  const steps = useMemo(() => stepsToMatch(rows, statement?.workSteps ?? [], lang), [rows, statement, lang])
  const similar = useMemo(() => matchPastAssessments(steps, entries ?? []), [steps, entries])
  // Drops what the target row already holds. A match whose row is not found has nothing to compare
  // with and stays.
  const matches = similar.filter(({ rowId, entry }) => {
    const row = rows.find((known) => known.id === rowId)
    return !row || !isTakenOver(row, entry)
  })
  const [ticked, tick] = useState<ReadonlySet<string>>(new Set())
  const { run, busy, error } = useAction()
  // A tick whose match has gone in the meantime is ignored here, so it is neither counted on the
  // button nor applied.
  const chosen = matches.filter((match) => ticked.has(keyOf(match)))
  const isOpen = isOpenToEdit(assessment)

  const handleToggle = (key: string) =>
    tick((before) => {
      // React compares state by identity, so the set is copied instead of changed in place.
      const after = new Set(before)
      // Set.delete tells whether the key was there: a ticked key is removed by the test itself,
      // and an unticked one is added.
      if (!after.delete(key)) after.add(key)
      return after
    })

  const handleApply = () =>
    run('apply', async () => {
      const result = await takeOver(assessment, chosen, ({ sourceTitle }) =>
        t('past.sourceNote', { source: sourceTitle }),
      )
      // Reached only once takeOver has succeeded; if it fails, the ticks stay for another attempt.
      tick(new Set())
      await onApplied()
      return result
    })

  if (!entries) return null
  return (
    <Card title={t('past.title')} folds="closed" summary={matches.length}>
      {similar.length === 0 ? (
        <Note>
          {t(entries.length === 0 ? 'past.emptyLibrary' : 'past.noMatches')}{' '}
          <Link to="/risk-assessments/library">{t('past.openLibrary')}</Link>
        </Note>
      ) : (
        <Note>{t('past.hint')}</Note>
      )}
      {steps.map(({ stepId, description, rows: hazards }) => {
        // Matches already taken over are gone by now, so a step may have none left and then shows
        // no heading.
        const ofStep = matches.filter((match) => match.stepId === stepId)
        if (ofStep.length === 0) return null
        return (
          <section key={stepId} className={styles.step}>
            <h3>
              <TranslatedText text={description} />
            </h3>
            <ul>
              {ofStep.map((match) => (
                <SuggestionLine
                  key={keyOf(match)}
                  id={keyOf(match)}
                  match={match}
                  mergesInto={hazards.find((hazard) => hazard.id === match.rowId)?.hazardText}
                  isTicked={ticked.has(keyOf(match))}
                  disabled={!isOpen || busy !== null}
                  onToggle={() => handleToggle(keyOf(match))}
                />
              ))}
            </ul>
          </section>
        )
      })}
      <ErrorMessage>{error}</ErrorMessage>
      {isOpen && matches.length > 0 && (
        <ButtonRow>
          <Button variant="ghost" onClick={() => tick(new Set(matches.map(keyOf)))}>
            {t('past.selectAll')}
          </Button>
          <Button loading={busy === 'apply'} disabled={chosen.length === 0} onClick={handleApply}>
            {t('past.apply', { count: chosen.length })}
          </Button>
        </ButtonRow>
      )}
    </Card>
  )
}
