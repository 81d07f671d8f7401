/*
 * Shows emergency plans and drills on one page, each with an add button and a form. Both lists
 * come from a single load, and the forms, cards and entries get its reload as onSaved, so a change
 * to one side refreshes the other too. They also share one action, whose error appears at the top
 * of the page. Which form is open is local state.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canWriteRecords } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { useFocusedRecord } from '@/core/useFocusedRecord'
import { useLoaded } from '@/core/useLoaded'
import { useOrgLists } from '@/organisation/useOrgLists'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { PageLayout } from '@/ui/PageLayout'
import { RecordList } from '@/ui/RecordList'
import { Toolbar } from '@/ui/Toolbar'
import { DrillEntry } from './preparedness/DrillEntry'
import { DrillForm } from './preparedness/DrillForm'
import { PlanCard } from './preparedness/PlanCard'
import { PlanEditor } from './preparedness/PlanEditor'
import { registersRepository } from '@/registers/registersRepository'
import type { EmergencyPlan } from '@/registers/siteRecords'

/** Plans for what may happen, and the drills that try them. */
export function EmergencyPreparednessPage() {
  const { t } = useTranslation('registers')
  // Decides about the add buttons here and is handed on to the cards and entries for their own
  // controls.
  const canWrite = canWriteRecords(useAuth().profile?.roleKey)
  const { value, failure, hasAnswered, reload } = useLoaded(() => registersRepository.listEmergency())
  const { projects } = useOrgLists()
  // Shared by everything on the page that saves. Its error takes precedence over a failure to load
  // in the message at the top.
  const action = useAction()
  // Null means that no editor is open, an empty object a new plan, and a filled one the plan being
  // changed. The editor is keyed by the id, so going from one plan to another mounts it anew with
  // the other plan's values.
  const [edited, edit] = useState<Partial<EmergencyPlan> | null>(null)
  // Kept apart from the edited plan, so the drill form and the plan editor can be open together.
  const [isDrilling, setDrilling] = useState(false)
  // The defaults let the page render before an answer is there. The messages for empty lists check
  // value as well, so nothing is said to be missing while loading or when no value could be
  // loaded.
  const { plans = [], drills = [] } = value ?? {}
  // In the sort below the comparison gives 1 or -1 when one of the two plans is the focused one,
  // which moves it to the front. Other pairs give 0 and keep their order, since the sort is
  // stable. toSorted works on a copy, so the loaded list stays as it is.
  const focusedId = useFocusedRecord()
  // The plan that a notice is about comes first.
  const shown = plans.toSorted((one, other) => Number(other.id === focusedId) - Number(one.id === focusedId))
  // Gives undefined when no project matches, as for a plan whose projectId is null.
  const nameOf = (projectId: string | null) => projects.find(({ id }) => id === projectId)?.name

  // Each card receives the full list of drills, not a selection for its plan. A drill finds its
  // title through planId, which gives undefined if that plan is not in the list.
  return (
    <PageLayout
      wide
      title={t('emergency.title')}
      subtitle={t('emergency.subtitle')}
      actions={<RegisterReportButtons reportId="drills" registers={() => import('./siteReports')} />}
    >
      <ErrorMessage>{action.error || failure}</ErrorMessage>
      <Note>{t('emergency.lawNote')}</Note>
      <Toolbar lead={<h2>{t('emergency.plans')}</h2>}>
        {canWrite && !edited && (
          <Button onClick={() => edit({})}>
            <Plus size={16} aria-hidden />
            {t('emergency.addPlan')}
          </Button>
        )}
      </Toolbar>
      {edited && (
        <Card>
          <PlanEditor
            key={edited.id}
            plan={edited}
            projects={projects}
            action={action}
            onSaved={reload}
            onClose={() => edit(null)}
          />
        </Card>
      )}
      {!hasAnswered && <LoadingState />}
      {value && plans.length === 0 && <EmptyState message={t('emergency.noPlans')} />}
      {shown.map((plan) => (
        <PlanCard
          key={plan.id}
          plan={plan}
          drills={drills}
          projectName={nameOf(plan.projectId)}
          canWrite={canWrite}
          action={action}
          onEdit={() => edit(plan)}
          onSaved={reload}
        />
      ))}
      <Toolbar lead={<h2>{t('emergency.drills')}</h2>}>
        {canWrite && !isDrilling && (
          <Button variant="ghost" onClick={() => setDrilling(true)}>
            <Plus size={16} aria-hidden />
            {t('emergency.addDrill')}
          </Button>
        )}
      </Toolbar>
      {isDrilling && (
        <Card>
          <DrillForm plans={plans} action={action} onSaved={reload} onClose={() => setDrilling(false)} />
        </Card>
      )}
      {value && drills.length === 0 && <EmptyState message={t('emergency.noDrills')} />}
      {drills.length > 0 && (
        <RecordList>
          {drills.map((drill) => (
            <DrillEntry
              key={drill.id}
              drill={drill}
              planTitle={plans.find(({ id }) => id === drill.planId)?.title}
              canWrite={canWrite}
              action={action}
              onSaved={reload}
            />
          ))}
        </RecordList>
      )}
    </PageLayout>
  )
}
