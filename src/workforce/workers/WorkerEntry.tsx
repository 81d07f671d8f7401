/*
 * Lays out one worker as a foldable register entry: the name, the badges as its state, a short
 * line on code, job and employer, and the unmet requirements. The caller decides whether it is
 * open and what it then holds.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { typedText } from '@/core/typedText'
import { DotLine } from '@/ui/DotLine'
import { RecordEntry } from '@/ui/RecordEntry'
import type { Worker } from '../workerRecords'
import { RequirementGaps } from './RequirementGaps'
import { WorkerBadges } from './WorkerBadges'

interface WorkerEntryProps {
  worker: Worker
  /** The address asks for it. */
  isFocused: boolean
  isOpen: boolean
  onToggle: () => void
  children: ReactNode
}

/** One worker in the register: first whether there is anything against their work. */
export function WorkerEntry({ worker, children, ...entry }: WorkerEntryProps) {
  const { t } = useTranslation('workforce')
  const { fullName, workerCode, jobTitle, employerName, employerType, requirementGaps } = worker
  // An employer without a name is described by its type instead. The gaps are left out when there
  // are none, since RequirementGaps would still print its heading for an empty list.
  return (
    <RecordEntry
      {...entry}
      title={<bdi>{fullName}</bdi>}
      state={<WorkerBadges worker={worker} />}
      details={
        <DotLine>
          {workerCode}
          {typedText(jobTitle) ?? '—'}
          {employerName ?? t(`workers.${employerType}`)}
        </DotLine>
      }
      about={requirementGaps.length > 0 && <RequirementGaps gaps={requirementGaps} />}
    >
      {children}
    </RecordEntry>
  )
}
