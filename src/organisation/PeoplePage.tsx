import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { peopleIdentityService } from '@/core/peopleIdentityService'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { registersRepository } from '@/registers/registersRepository'
import { Button } from '@/ui/Button'
import { PageLayout } from '@/ui/PageLayout'
import { DeactivateDialog } from './people/DeactivateDialog'
import { InviteDialog } from './people/InviteDialog'
import { MyIdentityLine } from './people/MyIdentityLine'
import type { PeopleControls } from './people/peopleControls'
import { PeopleTable } from './people/PeopleTable'
import { type Member, useMembers } from './people/useMembers'
import styles from './PeoplePage.module.css'

/** Everyone of the organisation. Its owner invites them, gives them their place and shuts out who leaves. */
export function PeoplePage() {
  const { t } = useTranslation('people')
  const isOwner = useAuth().profile?.isOwner ?? false
  const { members, isLoading, reload } = useMembers()
  const jobFunctions = useLoaded(() => peopleIdentityService.listJobFunctions()).value ?? []
  const contractors = useLoaded(() => registersRepository.listContractors()).value ?? []
  const action = useAction()
  const [isInviting, setInviting] = useState(false)
  const [leaver, setLeaver] = useState<Member | null>(null)

  const controls: PeopleControls = {
    isOwner,
    jobFunctions,
    contractors,
    busy: action.busy,
    change: (member, operation) => action.run(member.id, operation, { done: reload }),
    askToDeactivate: setLeaver,
  }

  return (
    <PageLayout
      wide
      title={t('title')}
      subtitle={t('subtitle')}
      actions={isOwner && <Button onClick={() => setInviting(true)}>{t('invite.action')}</Button>}
    >
      <p className={styles.explained}>{t('rolesExplained')}</p>
      <MyIdentityLine onReplaced={reload} />
      <ErrorMessage>{action.error}</ErrorMessage>
      <PeopleTable members={members} isLoading={isLoading} controls={controls} />
      {isInviting && (
        <InviteDialog controls={controls} onInvited={reload} onClose={() => setInviting(false)} />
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
