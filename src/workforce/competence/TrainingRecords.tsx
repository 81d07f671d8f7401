/*
 * Lists a worker's trainings in a fold and lets those who may write add another. The list is
 * loaded here for the given worker, while the requirements come from the parent and serve only the
 * form. After a save both this list and the parent's data are fetched again, since a training may
 * also have brought a credential that is shown elsewhere. The form and the button that opens it
 * take turns.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { OpenFile } from '@/organisation/OpenFile'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Acting } from '../acting'
import type { CompetencyRequirement, TrainingRecord } from '../workerRecords'
import { workforceRepository } from '../workforceRepository'
import { TrainingForm } from './TrainingForm'

interface TrainingRecordsProps extends Acting {
  workerId: string
  /**
   * May hold inactive ones; they are filtered out before the form offers them, so a new training
   * can cover an active requirement only.
   */
  requirements: CompetencyRequirement[]
  canWrite: boolean
}

/** What a worker was taught. It authorises nothing by itself: only a credential does. */
export function TrainingRecords({ workerId, requirements, canWrite, action, onSaved }: TrainingRecordsProps) {
  const { t } = useTranslation('workforce')
  // The worker's id is the dependency: another worker in the same place loads another list.
  const trainings = useLoaded(() => workforceRepository.listTrainings(workerId), [workerId])
  // Only onClose of the form sets this back to false; onSaved reloads and leaves it as it is.
  const [isRecording, setRecording] = useState(false)
  // An empty list stands in while there is no value, so the code below can map without a check.
  // The count in the fold's heading waits for hasAnswered, so a 0 there is an answer and not a
  // list still on its way.
  const records = trainings.value ?? []
  return (
    <Fold title={t('training.title')} summary={trainings.hasAnswered && records.length}>
      {records.length === 0 && <Note>{t('training.none')}</Note>}
      <Lines>
        {records.map((training) => (
          <TrainingLine key={training.id} training={training} />
        ))}
      </Lines>
      {isRecording && (
        <TrainingForm
          workerId={workerId}
          requirements={requirements.filter(({ active }) => active)}
          action={action}
          onSaved={() => Promise.all([trainings.reload(), onSaved()])}
          onClose={() => setRecording(false)}
        />
      )}
      {canWrite && !isRecording && (
        <ButtonRow>
          <Button variant="ghost" size="sm" onClick={() => setRecording(true)}>
            {t('training.record')}
          </Button>
        </ButtonRow>
      )}
    </Fold>
  )
}

/**
 * The badge status for each assessment. There is no fallback, so a new assessment needs an entry
 * here as well as a text.
 */
const TONES = { PASS: 'PASS', FAIL: 'FAIL', NOT_ASSESSED: 'NA' }

/**
 * The requirement's title is read from the training itself and not looked up in the list of
 * requirements. A line can therefore still name one that is inactive by now and no longer offered
 * in the form.
 */
function TrainingLine({ training }: { training: TrainingRecord }) {
  const { t, i18n } = useTranslation('workforce')
  const { assessment, filePath, requirementTitleEn, requirementTitleAr } = training
  return (
    <Line
      end={<StatusBadge status={TONES[assessment]}>{t(`training.assessment.${assessment}`)}</StatusBadge>}
    >
      <TranslatedText as="strong" text={training.title} />
      <br />
      <DotLine>
        {t(`training.method.${training.method}`)}
        {formatShortDate(training.attendedOn, i18n.language)}
        {training.provider}
        {training.instructor}
        {training.language}
        {training.score}
        {textIn(i18n.language, requirementTitleEn, requirementTitleAr)}
        {training.credentialId && t('training.issued')}
        {filePath && <OpenFile path={filePath}>{t('open')}</OpenFile>}
      </DotLine>
    </Line>
  )
}
