/*
 * Lists medical examinations with their result and, where one is due, a warning to examine the
 * worker again. The register supplies the records and the form, and the warnings are worked out
 * once for the whole list and then looked up by examination id in each entry. The form receives
 * the loaded examinations as well as the workers, so it can start from what is already known about
 * a person.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { now } from '@/core/clock'
import { entered } from '@/core/entered'
import { FollowersNote } from '@/core/FollowersNote'
import { formatShortDate } from '@/core/formatShortDate'
import { RegisterPage } from '@/core/RegisterPage'
import { isSupervising } from '@/core/roles'
import { useRegister } from '@/core/useRegister'
import { AttachmentsCard } from '@/organisation/endingCards'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { Note } from '@/ui/Note'
import { RecordEntry } from '@/ui/RecordEntry'
import { StatusBadge } from '@/ui/StatusBadge'
import { hseRegistersService } from '@/registers/hseRegistersService'
import { dueWarnings } from './medicalExams/dueWarning'
import { ExamForm } from './medicalExams/ExamForm'
import { typedText } from '@/core/typedText'
import { useWorkerOptions } from './useWorkerOptions'

/**
 * Lends each result the colour of a status that the badge knows. The words on the badge come from
 * the translation of the result itself, so FIT_WITH_RESTRICTIONS looks like something expiring
 * soon but does not say so.
 */
const RESULT_TONES = { FIT: 'ACTIVE', FIT_WITH_RESTRICTIONS: 'EXPIRING_SOON', UNFIT: 'EXPIRED' }

/** Who is fit for work, and who has to be examined again. */
export function MedicalExamsPage() {
  // Keys without a prefix are read from hseRegisters, the first of the two; texts from the other
  // need the prefix common.
  const { t, i18n } = useTranslation(['hseRegisters', 'common'])
  const canRecord = isSupervising(useAuth().profile)
  const workers = useWorkerOptions()
  // The search goes by the worker's name and code, not by result, type or physician.
  const exams = useRegister(
    () => hseRegistersService.listMedicalExams(),
    ({ workerName, workerCode }) => [workerName, workerCode],
  )
  // Takes all the loaded examinations together, not one at a time, so that a warning can depend on
  // a worker's other examinations. The time comes from the app's clock.
  const warnings = dueWarnings(exams.items, now())

  return (
    <RegisterPage
      register={exams}
      texts={{
        title: t('medical.title'),
        subtitle: t('medical.subtitle'),
        search: t('common:searchAction'),
        add: t('medical.record'),
        none: t('none'),
        notLoaded: t('loadError'),
      }}
      totals={null}
      canAdd={canRecord}
      renderForm={() => <ExamForm workers={workers} exams={exams.items} {...exams.form} />}
    >
      {(exam) => {
        // An examination without a warning gives undefined here, and then both the badge and the
        // note about followers are left out.
        const warning = warnings.get(exam.id)
        // Brings together who recorded the examination and when with the day it took place and the
        // physician. The result may be empty, in which case no note is drawn.
        const entry = entered({
          by: exam.recordedByName,
          at: exam.recordedAt,
          on: exam.examDate,
          person: exam.physician,
        })
        // Restrictions appear in the line about the entry only when the result is
        // FIT_WITH_RESTRICTIONS, but among the facts whatever the result, so a restriction written
        // beside another result can still be read.
        return (
          <RecordEntry
            {...exams.entry(exam)}
            title={<bdi>{exam.workerName}</bdi>}
            state={
              <>
                {warning && (
                  <StatusBadge status={warning === 'overdue' ? 'EXPIRED' : 'EXPIRING_SOON'}>
                    {t(`medical.${warning}`)}
                  </StatusBadge>
                )}
                <StatusBadge status={RESULT_TONES[exam.result]}>
                  {t(`medical.results.${exam.result}`)}
                </StatusBadge>
              </>
            }
            about={exam.result === 'FIT_WITH_RESTRICTIONS' && typedText(exam.restrictions)}
            details={
              <DotLine>
                {exam.workerCode}
                {t(`medical.types.${exam.examType}`)}
                {formatShortDate(exam.examDate, i18n.language)}
                {exam.nextDueAt &&
                  `${t('medical.nextDueAt')}: ${formatShortDate(exam.nextDueAt, i18n.language)}`}
              </DotLine>
            }
          >
            <Facts
              facts={[
                [t('medical.restrictions'), typedText(exam.restrictions)],
                [t('medical.physician'), exam.physician],
                [t('medical.facility'), exam.facility],
                // Notes go to no model. Restrictions do: whoever keeps somebody off a ladder has to understand them.
                [t('notes'), exam.notes],
              ]}
            />
            {entry && <Note>{entry}</Note>}
            {warning && <FollowersNote />}
            <AttachmentsCard folds entity="MEDICAL_EXAM" entityId={exam.id} />
          </RecordEntry>
        )
      }}
    </RegisterPage>
  )
}
