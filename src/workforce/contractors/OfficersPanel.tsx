/*
 * Loads the safety officers of one contractor and lists them in a fold, with a form for naming
 * another. The loaded list is the single source for the lines, the count in the summary and the
 * empty note. Both the lines and the form get its reload as their onSaved, so a change made in
 * either is read back from the service.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { peopleIdentityService } from '@/organisation/peopleIdentityService'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Fold } from '@/ui/Fold'
import { Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import type { Acting } from '../acting'
import { OfficerForm } from './OfficerForm'
import { OfficerLine } from './OfficerLine'

export interface AccountChoice {
  id: string
  name: string
}

/**
 * The caller gives no onSaved, because what is saved here concerns the list this panel loads
 * itself.
 */
interface OfficersPanelProps extends Omit<Acting, 'onSaved'> {
  contractorId: string
  accounts: AccountChoice[]
  canManage: boolean
}

/** Who may sign a permit as the contractor's safety officer. */
export function OfficersPanel({ contractorId, accounts, canManage, ...acting }: OfficersPanelProps) {
  const { t } = useTranslation('registers')
  // The contractor id is the dependency of the load, so a change of contractor asks for another
  // list.
  const officers = useLoaded(() => peopleIdentityService.listCsos(contractorId), [contractorId])
  // While the form is open the button that opens it is hidden, so one form at most is shown.
  const [isDesignating, setDesignating] = useState(false)
  // Before the list arrives it counts as empty for mapping, but the empty note tests the loaded
  // value itself, so it doesn't show during loading.
  const list = officers.value ?? []
  // With two ACTIVE officers and one SUSPENDED the summary shows 2. An empty loaded list gives 0,
  // while an unloaded one gives no count.
  const active = list.filter(({ status }) => status === 'ACTIVE').length
  return (
    <Fold title={t('contractors.officers.title')} summary={officers.value && active}>
      <Note>{t('contractors.officers.hint')}</Note>
      {officers.value?.length === 0 && <Note>{t('contractors.officers.none')}</Note>}
      <Lines>
        {list.map((officer) => (
          <OfficerLine
            key={officer.id}
            officer={officer}
            canManage={canManage}
            {...acting}
            onSaved={officers.reload}
          />
        ))}
      </Lines>
      {isDesignating && (
        <OfficerForm
          contractorId={contractorId}
          accounts={accounts}
          action={acting.action}
          onSaved={officers.reload}
          onClose={() => setDesignating(false)}
        />
      )}
      {canManage && !isDesignating && (
        <ButtonRow>
          <Button size="sm" variant="ghost" onClick={() => setDesignating(true)}>
            {t('contractors.officers.designate')}
          </Button>
        </ButtonRow>
      )}
    </Fold>
  )
}
