import { useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { peopleIdentityService } from './peopleIdentityService'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { registersRepository } from '@/registers/registersRepository'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { DeactivateDialog } from './people/DeactivateDialog'
import { InvitePerson } from './people/InvitePerson'
import { loadMembers, type Member } from './people/loadMembers'
import { MyIdentityLine } from './people/MyIdentityLine'
import type { PeopleControls } from './people/peopleControls'
import { PeopleTable } from './people/PeopleTable'
import styles from './PeoplePage.module.css'

const NOBODY: Member[] = []

/** Everyone of the organisation. Its owner invites them, gives them their place and shuts out who leaves. */
export function PeoplePage() {
  const { t } = useTranslation('people')
  const isOwner = useAuth().profile?.isOwner ?? false
  const { value, failure, reload } = useLoaded(loadMembers)
  const members = value ?? NOBODY
  const jobFunctions = useLoaded(() => peopleIdentityService.listJobFunctions()).value
  const contractors = useLoaded(() => registersRepository.listContractors()).value
  const action = useAction()
  const { run } = action
  const [leaver, setLeaver] = useState<Member | null>(null)

  const controls = useMemo<PeopleControls>(
    () => ({
      isOwner,
      jobFunctions: jobFunctions ?? [],
      contractors: contractors ?? [],
      change: (operation) => run('change', operation, { done: reload }),
      askToDeactivate: setLeaver,
    }),
    [isOwner, jobFunctions, contractors, run, reload],
  )

  return (
    <PageLayout
      wide
      title={t('title')}
      subtitle={t('subtitle')}
      actions={isOwner && <InvitePerson controls={controls} onInvited={reload} />}
    >
      <Note>{t('rolesExplained')}</Note>
      <MyIdentityLine onReplaced={reload} />
      <ErrorMessage>{action.error}</ErrorMessage>
      {failure && !value ? (
        <NotLoaded onTryAgain={reload}>{t('notLoaded')}</NotLoaded>
      ) : (
        <fieldset className={styles.people} disabled={action.busy !== null}>
          <PeopleTable members={members} isLoading={!value} controls={controls} />
        </fieldset>
      )}
      {leaver && (
        <DeactivateDialog
          member={leaver}
          members={members}
          action={action}
          onChanged={reload}
          onClose={() => setLeaver(null)}
        />
      )}
    </PageLayout>
  )
}
