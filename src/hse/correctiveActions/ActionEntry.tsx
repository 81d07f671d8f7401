/*
 * Shows one corrective action as a line that unfolds into ActionDetails. The badges and the short
 * facts are derived here on each render from the action, the lists and `today`. Whether the line
 * is open is the parent's to decide, through `isOpen` and `onToggle`.
 */
import { useTranslation } from 'react-i18next'
import { isOverdue, outcomeOf } from '@/registers/correctiveActionService'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { RecordEntry } from '@/ui/RecordEntry'
import { StatusBadge } from '@/ui/StatusBadge'
import { ActionDetails, type ActionDetailsProps } from './ActionDetails'

/**
 * StatusBadge takes a status, so each priority borrows one for its look. The text stays that of
 * the priority: HIGH is drawn as EXPIRING_SOON but labelled as the severity HIGH.
 */
const CAPA_PRIORITY_BADGES = {
  LOW: 'CLOSED',
  MEDIUM: 'PENDING',
  HIGH: 'EXPIRING_SOON',
  CRITICAL: 'REJECTED',
} as const

interface ActionEntryProps extends ActionDetailsProps {
  today: string
  isFocused: boolean
  isOpen: boolean
  onToggle: () => void
}

/** An action in the register, which unfolds in place. */
export function ActionEntry({ today, isFocused, isOpen, onToggle, ...details }: ActionEntryProps) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const { done, names, people, projects } = details
  // Status and assignee together settle `hasNobody`. An action under way whose assignee is not in
  // `people` shows '—', even if `names` still has the person. With an empty `people` this cannot
  // be told, so the name stays, as it does for finished actions.
  const { status, priority, assignedUserId, dueDate, projectId } = done
  const outcome = outcomeOf(done)
  const isLate = isOverdue(done, today)
  // Whoever has left does nothing any more: somebody has to be found for it.
  const hasNobody =
    (status === 'OPEN' || status === 'IN_PROGRESS') &&
    people.length > 0 &&
    !people.some(({ id }) => id === assignedUserId)
  const due = `${t('detail.dueDate')}: ${formatShortDate(dueDate, i18n.language)}`
  return (
    <RecordEntry
      isFocused={isFocused}
      isOpen={isOpen}
      onToggle={onToggle}
      title={<TranslatedText text={done.title} />}
      state={
        <>
          {isLate && (
            <StatusBadge status="OVERDUE" isCall>
              {t('capa.overdue')}
            </StatusBadge>
          )}
          <StatusBadge status={CAPA_PRIORITY_BADGES[priority]}>
            {t(`assets:severity.${priority}`)}
          </StatusBadge>
          <StatusBadge status={outcome}>{t(`assets:capaStatus.${outcome}`)}</StatusBadge>
        </>
      }
      details={
        <DotLine>
          {t(`capa.type.${done.actionType}`)}
          {t(`capa.source.${done.sourceType}`)}
          {`${t('detail.assignTo')}: ${(!hasNobody && assignedUserId && names[assignedUserId]) || '—'}`}
          {isLate ? <Emphasis tone="danger">{due}</Emphasis> : due}
          {projects.find(({ id }) => id === projectId)?.name}
        </DotLine>
      }
    >
      <ActionDetails {...details} />
    </RecordEntry>
  )
}
