/*
 * Puts the applicability assessment and the compliance registers behind one row of tabs. A single
 * snapshot feeds all of them: the chosen tab picks a section from COMPLIANCE_SECTIONS, and that
 * section names the list of the snapshot to show. The cards share one action for their writes and
 * call reload afterwards, which refreshes the tab counts too.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { FailureText } from '@/core/FailureText'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useOrgLists } from '@/organisation/useOrgLists'
import { Choice } from '@/ui/Choice'
import { LoadingState } from '@/ui/LoadingState'
import { NotLoaded } from '@/ui/NotLoaded'
import { Note } from '@/ui/Note'
import { PageLayout } from '@/ui/PageLayout'
import { ApplicabilityCard } from './ApplicabilityCard'
import { COMPLIANCE_SECTIONS, type RegisterId } from './complianceRegisters'
import { complianceRepository } from './complianceRepository'
import { RegisterCard } from './register/RegisterCard'

/** What the organisation does for the security of its information, and what it can show for it. */
export function SecurityCompliancePage() {
  const { t } = useTranslation('compliance')
  // value and failure are checked separately below, so records that are present are still shown
  // when a failure is there as well.
  const { value, failure, hasAnswered, reload } = useLoaded(() => complianceRepository.list())
  const { people } = useOrgLists({ people: true })
  const action = useAction()
  const [tab, setTab] = useState<'applicability' | RegisterId>('applicability')
  const [done, setDone] = useState('')
  // Undefined for 'applicability', which is no register. The page relies on this to choose between
  // the assessment card and a register card.
  const section = COMPLIANCE_SECTIONS.find(({ id }) => id === tab)
  // Gives ' (3)' for a list of three records and ' (0)' for an empty one, but nothing before the
  // snapshot is there, so that a count is not mistaken for zero.
  const countOf = (list: (typeof COMPLIANCE_SECTIONS)[number]['list']) =>
    value ? ` (${value[list].length})` : ''

  return (
    <PageLayout wide title={t('title')} subtitle={t('subtitle')}>
      <ErrorMessage>{action.error}</ErrorMessage>
      <Note>{t('readiness')}</Note>
      <Choice
        label={t('view')}
        value={tab}
        onChange={(chosen) => {
          // The message about the last success belongs to the tab it came from, so it is cleared
          // along with the switch.
          setTab(chosen)
          setDone('')
        }}
        options={[
          { value: 'applicability' as const, label: t('tabs.applicability') },
          ...COMPLIANCE_SECTIONS.map(({ id, list }) => ({
            value: id,
            label: t(`tabs.${id}`) + countOf(list),
          })),
        ]}
      />
      {!hasAnswered && <LoadingState />}
      {failure !== '' && (
        <NotLoaded onTryAgain={reload}>
          <FailureText>{failure || t('loadError')}</FailureText>
        </NotLoaded>
      )}
      {done && !action.busy && !action.error && <p role="status">{done}</p>}
      {value && !section && (
        <ApplicabilityCard assessment={value.assessment} action={action} onChanged={reload} />
      )}
      {value && section && (
        <RegisterCard
          key={section.id}
          section={section}
          records={value[section.list]}
          people={people}
          exceptions={value.exceptions
            .filter(({ status }) => status === 'APPROVED')
            .map(({ id, requirement }) => ({ id, name: String(requirement) }))}
          action={action}
          onChanged={reload}
          onDone={setDone}
        />
      )}
    </PageLayout>
  )
}
