/*
 * Shows the safety committee on one page: whether there is an officer, who the members are and
 * which meetings were held. All of it comes from one load, and each change is followed by loading
 * it again, so the page keeps no copy of its own to correct. One action serves the switches and
 * both forms, which puts their errors in the message at the top. Managing members takes an owner
 * or administrator, while recording a meeting takes somebody who supervises.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { formatShortDate } from '@/core/formatShortDate'
import { isOwnerOrAdmin, isSupervising } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { EmptyState } from '@/ui/EmptyState'
import { Line, Lines } from '@/ui/Lines'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { PageLayout } from '@/ui/PageLayout'
import { RecordList } from '@/ui/RecordList'
import { StatusBadge } from '@/ui/StatusBadge'
import { Toolbar } from '@/ui/Toolbar'
import { MeetingEntry } from './committee/MeetingEntry'
import { MeetingForm } from './committee/MeetingForm'
import { MemberForm } from './committee/MemberForm'
import type { CommitteeMember } from '@/registers/fieldRecords'
import { hseRegistersService } from '@/registers/hseRegistersService'

/** Who looks after safety for everybody, and what they decided. */
export function SafetyCommitteePage() {
  const { t, i18n } = useTranslation('hseRegisters')
  const { profile } = useAuth()
  const canManage = isOwnerOrAdmin(profile)
  // There are three situations to tell apart: no answer yet, an answer without a value, and a
  // value. The first shows the loading state, the second an error above the headings, and only the
  // third may say that there are no members or meetings.
  const { value, failure, hasAnswered, reload } = useLoaded(() => hseRegistersService.getCommittee())
  const action = useAction()
  // One state for both forms, so at most one is open: choosing to record a meeting closes the
  // member form, along with anything in it that was not saved.
  const [form, setForm] = useState<'member' | 'meeting' | null>(null)
  // Both forms get the same three things. Reloading and closing are separate, so it is up to the
  // form when to call each.
  const manner = { action, onSaved: reload, onClose: () => setForm(null) }
  // The empty lists let the code below run before there is a value. They do not mean that the
  // committee is empty, which is why value is checked again before saying so.
  const { members = [], meetings = [] } = value ?? {}
  // The role alone is not enough. If the one safety officer is switched to inactive, nobody is
  // found here and the badge changes to say that there is no officer.
  const officer = members.find(({ active, committeeRole }) => active && committeeRole === 'SAFETY_OFFICER')
  const date = (day: string | null) => formatShortDate(day, i18n.language)
  // Sends the opposite of what the row shows: an active member is saved with active set to false.
  // The row itself changes when the reload brings the new list. Members who have left get no such
  // button.
  const handleSwitch = ({ id, active }: CommitteeMember) =>
    action.run(id, () => hseRegistersService.saveCommitteeMember(id, { active: !active }), {
      failed: t('saveError'),
      done: reload,
    })

  // The first meeting in the list is presented as the last one held, and its next date as the
  // coming one. Nothing is sorted here, so the list has to arrive with the newest first. In the
  // message at the top, a failed action comes before a failed load, and the general text is used
  // when an answer brought neither value nor reason.
  return (
    <PageLayout wide title={t('committee.title')} subtitle={t('committee.subtitle')}>
      <ErrorMessage>{action.error || failure || (hasAnswered && !value && t('loadError'))}</ErrorMessage>
      {hasAnswered ? (
        <>
          {value && (
            <Card>
              <DotLine>
                <StatusBadge status={officer ? 'ACTIVE' : 'EXPIRING_SOON'}>
                  {officer ? t('committee.officer', { name: officer.personName }) : t('committee.noOfficer')}
                </StatusBadge>
                {meetings[0] && t('committee.lastMeeting', { date: date(meetings[0].heldAt) })}
                {meetings[0]?.nextMeetingAt &&
                  t('committee.nextMeeting', { date: date(meetings[0].nextMeetingAt) })}
              </DotLine>
            </Card>
          )}
          <Card title={t('committee.members')}>
            {value && members.length === 0 && <Note>{t('none')}</Note>}
            <Lines>
              {members.map((member) => (
                <Line
                  key={member.id}
                  end={
                    <>
                      {!member.active && <StatusBadge status="CLOSED">{t('committee.inactive')}</StatusBadge>}
                      {canManage && !member.hasLeft && (
                        <Button
                          size="sm"
                          variant="ghost"
                          loading={action.busy === member.id}
                          onClick={() => handleSwitch(member)}
                        >
                          {t(member.active ? 'committee.deactivate' : 'committee.activate')}
                        </Button>
                      )}
                    </>
                  }
                >
                  <DotLine>
                    <strong>{member.personName}</strong>
                    {t(`committee.roles.${member.committeeRole}`)}
                    {member.qualification}
                    {date(member.appointedAt)}
                  </DotLine>
                </Line>
              ))}
            </Lines>
            {canManage && form !== 'member' && (
              <Button variant="ghost" size="sm" onClick={() => setForm('member')}>
                {t('committee.addMember')}
              </Button>
            )}
            {form === 'member' && <MemberForm {...manner} />}
          </Card>
          <Toolbar lead={<h2>{t('committee.meetings')}</h2>}>
            {isSupervising(profile) && form !== 'meeting' && (
              <Button onClick={() => setForm('meeting')}>{t('committee.recordMeeting')}</Button>
            )}
          </Toolbar>
          {form === 'meeting' && (
            <Card>
              <MeetingForm {...manner} />
            </Card>
          )}
          {value && meetings.length === 0 && <EmptyState message={t('none')} />}
          {meetings.length > 0 && (
            <RecordList>
              {meetings.map((meeting) => (
                <MeetingEntry key={meeting.id} meeting={meeting} />
              ))}
            </RecordList>
          )}
        </>
      ) : (
        <LoadingState />
      )}
    </PageLayout>
  )
}
