/*
 * Shows one shift inspection as an entry that unfolds. Folded, it tells date, shift, result and
 * the names of the failed items; unfolded, it lists all items with their notes, the signature link
 * and the attachments. The record is only read here, and the one state is whether the entry is
 * open. A press on the signature passes its path to the parent, which decides how to show it.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { entered } from '@/core/entered'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { typedText } from '@/core/typedText'
import { AttachmentsCard } from '@/organisation/endingCards'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Line, Lines } from '@/ui/Lines'
import { LinkButton } from '@/ui/LinkButton'
import { RecordEntry } from '@/ui/RecordEntry'
import { StatusBadge } from '@/ui/StatusBadge'
import { SHIFT_CHECKLIST_ITEMS, type ShiftInspection, type ShiftItemKey } from '@/registers/fieldRecords'

/**
 * Asks for own keys only, since `in` would also accept inherited names such as `toString`. As a
 * type guard it lets nameOf build a translation key from a plain string.
 */
const isKnown = (key: string): key is ShiftItemKey => Object.hasOwn(SHIFT_CHECKLIST_ITEMS, key)

interface InspectionEntryProps {
  /**
   * The badge relies on the stored `result` and `issues`, not on a fresh count of the items: any
   * result but OK shows the number of issues.
   */
  inspection: ShiftInspection
  /**
   * Called only with a path that is there, as the link is left out without one.
   */
  onSignature: (path: string) => void
}

/** A walk over the site, with what was found wrong before what was not. */
export function InspectionEntry({ inspection, onSignature }: InspectionEntryProps) {
  const { t, i18n } = useTranslation('hseRegisters')
  // Each entry keeps its own, so several can stand open at the same time.
  const [isOpen, setOpen] = useState(false)
  const {
    id,
    shiftDate,
    shift,
    inspectorName,
    projectName,
    siteName,
    location,
    result,
    issues,
    signaturePath,
  } = inspection
  // Feeds the line of crosses that can be read without unfolding. The full list below keeps the
  // stored order and marks the same items in the danger tone.
  const wrong = inspection.items.filter(({ status }) => status === 'NOT_OK')
  // A key that the checklist still has is translated into the reader's language. Any other falls
  // back to the label stored with the inspection, and to the bare key if that label is empty: key
  // `ladder` with label `Ladders` reads `Ladders`, with an empty label `ladder`.
  const nameOf = ({ key, label }: ShiftInspection['items'][number]) =>
    isKnown(key) ? t(`shift.items.${key}`) : label || key

  return (
    <RecordEntry
      isOpen={isOpen}
      onToggle={() => setOpen(!isOpen)}
      title={
        <DotLine>
          {formatShortDate(shiftDate, i18n.language)}
          {t(`shift.shifts.${shift}`)}
        </DotLine>
      }
      state={
        <StatusBadge status={result === 'OK' ? 'ACTIVE' : 'EXPIRED'}>
          {result === 'OK' ? t('shift.allOk') : t('shift.issues', { count: issues })}
        </StatusBadge>
      }
      about={wrong.length > 0 && <DotLine>{wrong.map((item) => `✗ ${nameOf(item)}`)}</DotLine>}
      details={
        <DotLine>
          {inspectorName}
          {projectName}
          {siteName}
          {typedText(location)}
          {entered({
            by: inspection.recordedByName,
            at: inspection.recordedAt,
            on: shiftDate,
            person: inspectorName,
          })}
        </DotLine>
      }
    >
      <Lines>
        {inspection.items.map((item) => (
          <Line key={item.key} end={item.status !== 'NOT_OK' && t(`shift.status.${item.status}`)}>
            {item.status === 'NOT_OK' ? (
              <Emphasis tone="danger">
                {nameOf(item)}: {t('shift.status.NOT_OK')}
              </Emphasis>
            ) : (
              nameOf(item)
            )}
            {item.note && (
              <>
                {' - '}
                <TranslatedText text={item.note} />
              </>
            )}
          </Line>
        ))}
      </Lines>
      <TranslatedText as="p" text={inspection.notes} />
      {signaturePath && (
        <LinkButton onClick={() => onSignature(signaturePath)}>{t('viewSignature')}</LinkButton>
      )}
      <AttachmentsCard folds entity="SHIFT_INSPECTION" entityId={id} prefix={shiftDate} />
    </RecordEntry>
  )
}
