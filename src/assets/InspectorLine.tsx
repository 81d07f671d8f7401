/*
 * Writes one line on an inspection: the performer with job title, company and qualification, then
 * a remark on who entered it where that matters.
 */
import { Fragment } from 'react'
import { useTranslation } from 'react-i18next'
import { entered } from '@/core/entered'
import type { InspectionRecord } from './assetRecords'

interface InspectorLineProps {
  /**
   * The template type takes in every field of the record whose name begins with performedBy, so a
   * new one is included by itself.
   */
  inspection: Pick<
    InspectionRecord,
    'inspectedAt' | 'inspectedBy' | 'createdAt' | (`performedBy${string}` & keyof InspectionRecord)
  >
  nameOf: (userId: string | null) => string
}

/**
 * Who made an inspection, and who entered it if that was somebody else, or on another day. Names of either script keep their
 * places.
 */
export function InspectorLine({ inspection, nameOf }: InspectorLineProps) {
  const { t, i18n } = useTranslation('assetPages')
  const { inspectedBy, performedByUserId, performedByName, performedByJobTitle } = inspection
  // A performer given by name counts as another person at once; one given by user id only if it
  // differs from whoever entered the inspection.
  const isEnteredByAnother = performedByName || (performedByUserId && performedByUserId !== inspectedBy)
  const onAnotherDay = entered({
    by: nameOf(inspectedBy),
    at: inspection.createdAt,
    on: inspection.inspectedAt,
  })
  // Each part brings the separator that goes before it, so a missing part leaves no stray mark.
  // Company and qualification count only with a performer given by name: "Hisham - Examiner · Red
  // Sea · LEEA 4471".
  const parts: [between: string, part: string | null | false][] = [
    ['', performedByName ?? nameOf(performedByUserId ?? inspectedBy)],
    [' - ', performedByJobTitle],
    [' · ', performedByName && inspection.performedByCompany],
    [' · ', performedByName && inspection.performedByQualification],
  ]
  // At most one remark follows. The one about another day goes first and already names who entered
  // it, so "recorded by" would say it twice.
  return (
    <span dir={i18n.dir()}>
      {parts.map(
        ([between, part]) =>
          part && (
            <Fragment key={part}>
              {between}
              <bdi>{part}</bdi>
            </Fragment>
          ),
      )}
      {performedByName && ` (${t('inspection.performer.externalTag')})`}
      {onAnotherDay
        ? ` - ${onAnotherDay}`
        : isEnteredByAnother && ` - ${t('inspection.performer.recordedBy', { name: nameOf(inspectedBy) })}`}
    </span>
  )
}
