/*
 * Offers what can be done with a whole task: export it, delete it or return to the list. The
 * report state is handed in, so this component only starts the export and shows that it is busy.
 */
import { ArrowLeft, FileDown } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { DeleteRecordButton } from '@/organisation/DeleteRecordButton'
import directions from '@/ui/directions.module.css'
import { Button } from '@/ui/Button'
import { isOnDeviceOnly } from '../repository/whereabouts'
import type { TaskDetail } from '../taskRepository'
import type { TaskReportState } from './useTaskReport'
import { useWayToList } from './useWayToList'

/** What was sent or approved since, only the owner deletes. */
const DRAFTS = ['DRAFT', 'AI_ANALYZED', 'CHANGES_REQUESTED']

interface TaskActionsProps {
  task: TaskDetail
  report: TaskReportState
}

/**
 * A DRAFT can be deleted without a reason by an editor or the owner. A status outside DRAFTS
 * leaves the owner alone, and a reason is asked for. A task known only to this device gets no
 * delete button.
 */
export function TaskActions({ task: { id, status, canEdit }, report }: TaskActionsProps) {
  const { t } = useTranslation('tasks')
  const navigate = useNavigate()
  const goToList = useWayToList()
  // Undefined as long as there is no profile, which counts as not being the owner.
  const isOwner = useAuth().profile?.isOwner
  const isDraft = DRAFTS.includes(status)
  return (
    <>
      <Button variant="ghost" loading={report.isBusy} onClick={report.save}>
        <FileDown size={16} aria-hidden />
        {t('exportPdfAction')}
      </Button>
      {!isOnDeviceOnly(id) && ((isDraft && canEdit) || isOwner) && (
        <DeleteRecordButton
          type="TASK"
          id={id}
          needsReason={!isDraft}
          onDeleted={() => navigate('/tasks', { replace: true })}
        />
      )}
      <Button variant="ghost" onClick={goToList}>
        <ArrowLeft size={16} aria-hidden className={directions.mirrored} />
        {t('backToList')}
      </Button>
    </>
  )
}
