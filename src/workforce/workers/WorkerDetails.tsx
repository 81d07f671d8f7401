/*
 * Shows what an opened worker consists of: facts, credentials, trainings and attached files, with
 * buttons for the card, editing and switching the status. What the caller may do, and the shared
 * action runner, travel together as one bundle to the credentials and trainings. Work started here
 * runs through that same runner under a key of its own, and the key tells which button shows as
 * loading.
 */
import { useTranslation } from 'react-i18next'
import { AskingButton } from '@/ui/AskingButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { AttachmentsCard } from '@/organisation/endingCards'
import type { Project } from '@/organisation/projectsRepository'
import type { Acting } from '../acting'
import { Credentials } from '../competence/Credentials'
import { TrainingRecords } from '../competence/TrainingRecords'
import type { CompetencyRequirement, Worker } from '../workerRecords'
import { workforceRepository } from '../workforceRepository'
import { saveWorkerCard } from './saveWorkerCard'
import { WorkerFacts } from './WorkerFacts'

interface WorkerDetailsProps extends Acting {
  worker: Worker
  projects: Project[]
  requirements: CompetencyRequirement[]
  canWrite: boolean
  /** Also suspends, revokes and reinstates credentials. */
  canManage: boolean
  onEdit: () => void
}

/**
 * The rest after the named props still holds canWrite and canManage, so a new prop lands in the
 * bundle for both child sections unless it is named here.
 */
export function WorkerDetails({ worker, projects, requirements, onEdit, ...acting }: WorkerDetailsProps) {
  const { t } = useTranslation(['workforce', 'common'])
  const { id, workerCode, status } = worker
  const { action, onSaved, failed, canWrite } = acting
  const switchTo = status === 'ACTIVE' ? 'INACTIVE' : 'ACTIVE'
  // Sends the status alone, so the worker's other fields stay as they are. The key must match the
  // one that the button compares with action.busy, or it would not show that it is loading.
  const handleSwitch = () =>
    action.run(`status ${id}`, () => workforceRepository.saveWorker(id, { status: switchTo }), {
      failed,
      done: onSaved,
    })

  // The card can be saved without canWrite; editing and switching need it. Only an active worker
  // gets a question before the switch.
  return (
    <>
      <WorkerFacts worker={worker} projects={projects} />
      <Credentials {...acting} worker={worker} requirements={requirements} />
      <div>
        <TrainingRecords {...acting} workerId={id} requirements={requirements} />
        <AttachmentsCard
          folds
          entity="WORKER"
          entityId={id}
          title={t('workers.files')}
          prefix={workerCode ?? undefined}
        />
      </div>
      <ButtonRow>
        <Button
          variant="ghost"
          loading={action.busy === `card ${id}`}
          onClick={() => action.run(`card ${id}`, () => saveWorkerCard(worker), { failed })}
        >
          {t('workers.card')}
        </Button>
        {canWrite && (
          <>
            <Button variant="ghost" onClick={onEdit}>
              {t('common:edit')}
            </Button>
            <AskingButton
              variant="ghost"
              asks={status === 'ACTIVE' && t('workers.deactivateAsk')}
              loading={action.busy === `status ${id}`}
              onClick={handleSwitch}
            >
              {t(status === 'ACTIVE' ? 'workers.deactivate' : 'workers.activate')}
            </AskingButton>
          </>
        )}
      </ButtonRow>
    </>
  )
}
