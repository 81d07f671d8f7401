/*
 * Lists the shift inspections and lets a supervising profile add one in a form above them. A save
 * reads the list again, and the same list tells whether today still lacks an inspection, so the
 * badge follows without a reading of its own. Signatures are opened by their path through one
 * shared opener, which puts its modal at the end of the page.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { isSupervising } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useSensitiveOpener } from '@/organisation/useSensitiveOpener'
import { todayIsoDate } from '@/organisation/useOrgLists'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { RecordList } from '@/ui/RecordList'
import { StatusBadge } from '@/ui/StatusBadge'
import { hseRegistersService } from '@/registers/hseRegistersService'
import { InspectionEntry } from './shiftInspections/InspectionEntry'
import { InspectionForm } from './shiftInspections/InspectionForm'

/** Who walked over the site in each shift, and what they found. */
export function ShiftRegisterPage() {
  const { t } = useTranslation('hseRegisters')
  const canInspect = isSupervising(useAuth().profile)
  const { value, failure, hasAnswered, reload } = useLoaded(() => hseRegistersService.listShifts())
  const action = useAction()
  // The form is mounted only while this is true, and the button that opens it is hidden meanwhile,
  // so there is one form at most.
  const [isInspecting, setInspecting] = useState(false)
  // Reports into the same action as the form, so a signature that cannot be opened shows its error
  // where the errors of saving appear.
  const signature = useSensitiveOpener(action.setError)
  // Undefined until the list has arrived, so the badge does not flash up while loading. An empty
  // list gives true, as every holds for no items. One inspection of today is enough, whatever its
  // shift: two of yesterday and one of today give false.
  const isMissingToday = value?.every(({ shiftDate }) => shiftDate !== todayIsoDate())

  return (
    <PageLayout
      wide
      title={t('shift.title')}
      subtitle={t('shift.subtitle')}
      actions={
        <>
          {isMissingToday && <StatusBadge status="EXPIRING_SOON">{t('shift.todayMissing')}</StatusBadge>}
          {canInspect && !isInspecting && (
            <Button onClick={() => setInspecting(true)}>
              <Plus size={16} aria-hidden />
              {t('shift.new')}
            </Button>
          )}
        </>
      }
    >
      {isInspecting && (
        <Card>
          <InspectionForm action={action} onSaved={reload} onClose={() => setInspecting(false)} />
        </Card>
      )}
      <ErrorMessage>{action.error || failure}</ErrorMessage>
      {!hasAnswered && <LoadingState />}
      {value?.length === 0 && <EmptyState message={t('none')} />}
      {value && value.length > 0 && (
        <RecordList>
          {value.map((inspection) => (
            <InspectionEntry
              key={inspection.id}
              inspection={inspection}
              onSignature={(path) => signature.open('SIGNATURE', path)}
            />
          ))}
        </RecordList>
      )}
      {signature.modal}
    </PageLayout>
  )
}
