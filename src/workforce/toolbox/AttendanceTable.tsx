/*
 * Lists a talk's attendees with a number, employer, way of recording and time. Rows follow the
 * order of talk.attendance, and numbers are counted afresh on each render, so they close up after
 * a removal. Opening a signature reports its failure in this table, while removing an attendee
 * runs through the shared action and reports there. The table holds no copy of the attendees: a
 * removal shows once onSaved has brought a new talk.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { formatMoment } from '@/core/formatMoment'
import { localDay } from '@/core/localMoment'
import { useFailure } from '@/core/useFailure'
import { dateLocaleFor } from '@/core/translations'
import { useSensitiveOpener } from '@/organisation/useSensitiveOpener'
import { AskingButton } from '@/ui/AskingButton'
import { LinkButton } from '@/ui/LinkButton'
import { Table, type TableColumn } from '@/ui/Table'
import type { Acting } from '../acting'
import type { ToolboxAttendance, ToolboxTalk } from '../toolboxRecords'
import { workforceRepository } from '../workforceRepository'

/**
 * A column's render reads its values from the row, so the row carries its own number, which is its
 * index plus one.
 */
interface Numbered extends ToolboxAttendance {
  place: number
}

interface AttendanceTableProps extends Acting {
  talk: ToolboxTalk
  /** Names are still added, and taken out where somebody was not there. */
  isTaking: boolean
}

/** Who heard a talk, in the order in which they came. */
export function AttendanceTable({ talk, isTaking, action, onSaved, failed }: AttendanceTableProps) {
  const { t, i18n } = useTranslation(['workforce', 'common'])
  // Only for signatures that fail to open; the opener gets the setter, and its modal has to be
  // rendered below for it to show.
  const [error, setError] = useFailure()
  const { open, modal } = useSensitiveOpener(setError)
  /** An hour alone is one of the talk's own day. */
  const timeOf = (at: string) =>
    localDay(at) === localDay(talk.conductedAt)
      ? new Date(at).toLocaleTimeString(dateLocaleFor(i18n.language), { timeStyle: 'short' })
      : formatMoment(at, i18n.language, 'short')

  // The four widths add up to 100%: 35, 25, 25 and 15.
  const columns: TableColumn<Numbered>[] = [
    {
      key: 'attendee',
      header: t('toolbox.attendee'),
      width: '35%',
      // The bdi element keeps a name written in the other direction from moving the number and its
      // dot.
      render: ({ place, attendeeName }) => (
        <>
          {place}. <bdi>{attendeeName}</bdi>
        </>
      ),
    },
    {
      key: 'employer',
      header: t('toolbox.employer'),
      width: '25%',
      onPhone: 'line',
      // Only a missing employer, which is null, becomes a dash.
      render: ({ employerName }) => employerName ?? '—',
    },
    {
      key: 'method',
      header: t('toolbox.recordedBy'),
      width: '25%',
      onPhone: 'line',
      // A signed entry offers its signature and never its removal; an unsigned one can be removed
      // only while names are taken. The busy key holds the attendee's id, as in 'remove 7', so
      // that only the button of that row shows the loading state.
      render: ({ id, attendeeName, method, signaturePath }) => (
        <>
          {t(`toolbox.methods.${method}`)}{' '}
          {signaturePath && (
            <LinkButton onClick={() => open('SIGNATURE', signaturePath)}>
              {t('toolbox.viewSignature')}
            </LinkButton>
          )}
          {isTaking && !signaturePath && (
            <AskingButton
              size="sm"
              variant="ghost"
              asks={`${t('common:attachments.remove')}: ${attendeeName}`}
              loading={action.busy === `remove ${id}`}
              onClick={() =>
                action.run(`remove ${id}`, () => workforceRepository.removeAttendance(talk.id, id), {
                  failed,
                  done: onSaved,
                })
              }
            >
              {t('common:attachments.remove')}
            </AskingButton>
          )}
        </>
      ),
    },
    {
      key: 'time',
      header: t('toolbox.time'),
      width: '15%',
      onPhone: 'state',
      // For a talk held at 23:30, somebody recorded at 00:10 falls on the next day, so the full
      // moment is shown instead of the hour alone.
      render: ({ recordedAt }) => timeOf(recordedAt),
    },
  ]
  return (
    <>
      {modal}
      <ErrorMessage>{error}</ErrorMessage>
      <Table
        columns={columns}
        data={talk.attendance.map((attendee, index) => ({ ...attendee, place: index + 1 }))}
        getRowId={({ id }) => id}
      />
    </>
  )
}
