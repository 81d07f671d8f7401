/*
 * Shows a talk as one entry of a list, with a summary line and its full details inside. Whether it
 * is open or focused is decided by the parent, which onToggle tells of a click. The badge borrows
 * the look of PENDING for an open talk and of APPROVED for a closed one, but its words come from
 * the talk's own status.
 */
import { useTranslation } from 'react-i18next'
import { entered } from '@/core/entered'
import { formatMoment } from '@/core/formatMoment'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { RecordEntry } from '@/ui/RecordEntry'
import { StatusBadge } from '@/ui/StatusBadge'
import { TalkDetails, type TalkDetailsProps } from './TalkDetails'

interface TalkEntryProps extends TalkDetailsProps {
  /**
   * A talk may have no project; React renders nothing for a missing name.
   */
  projectName?: string
  /** Who held it. */
  holder?: string
  isFocused: boolean
  isOpen: boolean
  onToggle: () => void
}

/**
 * Whatever is not named here is passed on to TalkDetails untouched, including the talk that the
 * summary reads.
 */
export function TalkEntry({ projectName, holder, isFocused, isOpen, onToggle, ...details }: TalkEntryProps) {
  const { t, i18n } = useTranslation('workforce')
  const { topic, status, conductedAt, createdAt, attendance } = details.talk
  return (
    <RecordEntry
      isFocused={isFocused}
      isOpen={isOpen}
      onToggle={onToggle}
      title={<TranslatedText text={topic} />}
      state={
        <StatusBadge status={status === 'OPEN' ? 'PENDING' : 'APPROVED'}>
          {t(`toolbox.status.${status}`)}
        </StatusBadge>
      }
      details={
        <DotLine>
          {formatMoment(conductedAt, i18n.language, 'short')}
          {t('toolbox.attended', { count: attendance.length })}
          {projectName}
          {holder}
          {entered({ by: holder, at: createdAt, on: conductedAt })}
        </DotLine>
      }
    >
      <TalkDetails {...details} />
    </RecordEntry>
  )
}
