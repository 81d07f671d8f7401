import { ArrowLeft, FileDown } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { DeleteRecordButton } from '@/organisation/DeleteRecordButton'
import directions from '@/ui/directions.module.css'
import { Button } from '@/ui/Button'
import type { TaskReportState } from './useTaskReport'

interface TaskActionsProps {
  taskId: string
  isDeletable: boolean
  report: TaskReportState
}

export function TaskActions({ taskId, isDeletable, report }: TaskActionsProps) {
  const { t } = useTranslation('tasks')
  const navigate = useNavigate()
  return (
    <>
      <Button variant="ghost" loading={report.isBusy} onClick={report.save}>
        <FileDown size={16} aria-hidden />
        {t('exportPdfAction')}
      </Button>
      {isDeletable && (
        <DeleteRecordButton
          type="TASK"
          id={taskId}
          needsReason={false}
          onDeleted={() => navigate('/tasks', { replace: true })}
        />
      )}
      <Button variant="ghost" onClick={() => navigate('/tasks')}>
        <ArrowLeft size={16} aria-hidden className={directions.mirrored} />
        {t('backToList')}
      </Button>
    </>
  )
}
