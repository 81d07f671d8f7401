/*
 * Draws the roll call that useRollCall reads and keeps fresh: first whom to call, who is missing,
 * the summary and the works to search, then a line for each person with the choice of marks. A
 * press goes to the card through onMark and to the hook through mark; the outcome comes back as
 * changed people or as a refusal. Saved marks and marks on their way are kept apart: the choice
 * shows what was pressed at once, the badge only what has been read back.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { FailureText } from '@/core/FailureText'
import { finder } from '@/core/finding'
import { formatMoment } from '@/core/formatMoment'
import { Choice } from '@/ui/Choice'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { SearchField } from '@/ui/SearchField'
import { StatusBadge } from '@/ui/StatusBadge'
import styles from './emergency.module.css'
import { NumbersToCall } from './NumbersToCall'
import { countPeople, ROLL_CALL_STATUSES } from './rollCallService'
import { useRollCall } from './useRollCall'
import { WorksToSearch } from './WorksToSearch'

/**
 * Lends each mark the look of a status that StatusBadge knows. Nobody marked, or a mark still
 * being sent, has no entry here and is shown as PENDING.
 */
const BADGES = { SAFE: 'VALID', MISSING: 'REJECTED', NOT_ON_SITE: 'CLOSED' } as const

/** More than fit on a phone's screen. */
const MANY = 8

interface RollCallListProps {
  /**
   * The card also uses it as the key, so another emergency starts with an empty search and a hook
   * of its own.
   */
  emergencyId: string
  /**
   * Tells the card to stay with this emergency from now on.
   */
  onMark: () => void
}

/** Everybody who was there today, to be marked one after the other. */
export function RollCallList({ emergencyId, onMark }: RollCallListProps) {
  const { t, i18n } = useTranslation(['records', 'common'])
  // The counts are those of the last read, so a press does not change the summary by itself. With
  // 10 people, 6 safe, 1 missing and 1 not on site, it gives 2 as unknown.
  const { counts, readAt, people, works, plans, failure, refusal, mark } = useRollCall(emergencyId)
  const [search, setSearch] = useState('')
  // Without counts nothing has been read yet, so there is only a failure to show, if any. Once
  // there are counts, a failed read is told above the list and the people can still be marked.
  if (!counts) return <ErrorMessage>{failure}</ErrorMessage>

  // Taken from all people, so a search below does not hide a missing person here. It goes by the
  // saved status: whoever is being marked as missing is named once that has been read back.
  const missed = people.filter(({ status }) => status === 'MISSING')
  // Narrows the lines by name and site. The field for it appears from the ninth person on.
  const isFound = finder(search)
  return (
    <>
      <ErrorMessage>{refusal}</ErrorMessage>
      {failure && (
        <p>
          <Emphasis tone="danger">
            <FailureText>{failure}</FailureText>
          </Emphasis>
        </p>
      )}
      <NumbersToCall plans={plans} />
      {missed.length > 0 && (
        <Notice tone="danger" title={t('rollcall.st.MISSING')}>
          <ul>
            {missed.map(({ personKey, name, site }) => (
              <li key={personKey}>
                <DotLine>
                  {name}
                  {site}
                </DotLine>
              </li>
            ))}
          </ul>
        </Notice>
      )}
      <p>{t('rollcall.summary', countPeople({ counts, people }))}</p>
      {people.length === 0 && (
        <p>
          <Emphasis tone="danger">{t('rollcall.noAttendance')}</Emphasis>
        </p>
      )}
      {readAt && <Note>{t('rollcall.readAt', { time: formatMoment(readAt, i18n.language, 'short') })}</Note>}
      {works.length > 0 && (
        <div className={styles.works}>
          <WorksToSearch works={works} />
        </div>
      )}
      {people.length > MANY && (
        <SearchField label={t('common:searchAction')} value={search} onChange={setSearch} />
      )}
      <Lines>
        {people
          .filter(({ name, site }) => isFound([name, site]))
          .map((person) => (
            <Line
              key={person.personKey}
              end={
                <Choice
                  size="sm"
                  value={person.sending ?? person.status}
                  options={ROLL_CALL_STATUSES.map((status) => ({
                    value: status,
                    label: t(`rollcall.st.${status}`),
                    tone: status === 'MISSING' ? 'danger' : undefined,
                  }))}
                  onChange={(status) => {
                    // Comes before the mark, so that the emergency is held from the first press.
                    // With nothing picked, the card shows the first open one, and a new report at
                    // the top would replace this list under the finger.
                    onMark()
                    // Not awaited: several people can be marked one after the other while earlier
                    // marks are still on their way. A refusal comes back through the hook.
                    void mark(person, status)
                  }}
                />
              }
            >
              <StatusBadge status={person.status && !person.sending ? BADGES[person.status] : 'PENDING'}>
                {person.sending
                  ? t('rollcall.sending')
                  : person.status
                    ? t(`rollcall.st.${person.status}`)
                    : t('rollcall.unknown')}
              </StatusBadge>{' '}
              <DotLine>
                <strong>{person.name}</strong>
                {person.site}
                {person.leftAt &&
                  t('rollcall.left', { time: formatMoment(person.leftAt, i18n.language, 'short') })}
              </DotLine>
            </Line>
          ))}
      </Lines>
    </>
  )
}
