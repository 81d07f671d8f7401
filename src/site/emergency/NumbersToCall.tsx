import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { openFold } from '@/ui/openFold'
import { Contacts } from '../preparedness/Contacts'
import type { PlanInForce } from './rollCallService'

const ID = 'numbers'

/** The last visit that has led to the numbers: whoever goes on to another emergency's roll call is not led back to them. */
let ledHere = ''

/** Whom to call and where to go, by the plans in force. Several stay folded: whoever marks people has to find the list. */
export function NumbersToCall({ plans }: { plans: PlanInForce[] }) {
  const { t } = useTranslation(['records', 'shell'])
  const { hash, key: visit } = useLocation()
  useEffect(() => {
    if (hash !== `#${ID}` || visit === ledHere) return
    ledHere = visit
    openFold(ID)
  }, [hash, visit])
  return (
    <Fold
      id={ID}
      title={t('shell:emergencyQuick.numbers')}
      startsOpen={plans.length === 1}
      isEmpty={plans.length === 0}
    >
      {plans.length === 0 && t('rollcall.noPlans')}
      {plans.map(({ id, title, project, assemblyPoints, contacts }) => (
        <div key={id}>
          <DotLine>
            <TranslatedText as="strong" text={title} />
            {project}
          </DotLine>
          <TranslatedText as="p" text={assemblyPoints} />
          <Contacts contacts={contacts} />
        </div>
      ))}
    </Fold>
  )
}
