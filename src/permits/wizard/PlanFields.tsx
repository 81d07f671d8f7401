/*
 * Draws the two select fields that tie a permit to a method statement and a risk assessment. Both
 * lists are loaded here, while the chosen ids and their change handlers come from the caller
 * through `field`. Each loaded plan becomes an option with a name, a project and a status that may
 * be replaced by SUPERSEDED or STALE, and `isApproved` then judges that status.
 */
import { useTranslation } from 'react-i18next'
import { useLoaded } from '@/core/useLoaded'
import { methodStatementRepository } from '@/planning/methodStatementRepository'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import type { Permit } from '../permitRecords'

interface PlanFieldsProps {
  /**
   * Narrower than the function that WorkStep hands in, so only these two keys of the form can be
   * read or written from here.
   */
  field: (name: 'methodStatementId' | 'riskAssessmentId') => {
    name: string
    value: string
    onChange: (event: { target: { value: string } }) => void
  }
  disabled?: boolean
  permit?: Permit
}

/**
 * Plans in `hidden` carry no status, so this is false for them, as it is for SUPERSEDED and STALE.
 */
const isApproved = ({ status }: { status?: string }) => status === 'APPROVED'

/** How the work is done, and what it may do to people. Only plans in force are offered. */
export function PlanFields({ field, disabled, permit }: PlanFieldsProps) {
  const { t } = useTranslation('permits')
  const statements = useLoaded(() => methodStatementRepository.listMethodStatements())
  const assessments = useLoaded(() => methodStatementRepository.listAllRiskAssessments())
  // Ids of statements that still count. An APPROVED but stale assessment keeps APPROVED while its
  // statement's id is in here, and turns STALE once it is not. Until the statements have loaded
  // this is empty, so stale assessments show as STALE.
  const inForce = (statements.value ?? [])
    .filter(({ status, isSuperseded }) => status === 'APPROVED' && !isSuperseded)
    .map(({ id }) => id)
  /** Plans that the permit names, which its reader may not open. */
  const hidden = (permit?.plans ?? [])
    .filter(
      ({ id }) => ![...(statements.value ?? []), ...(assessments.value ?? [])].some((plan) => plan.id === id),
    )
    .map(({ id, title, version }) => ({ id, name: `${title} (${version})` }))
  const statement = field('methodStatementId')
  const assessment = field('riskAssessmentId')
  return (
    <>
      <SelectField
        {...statement}
        label={t('field.ms')}
        disabled={disabled}
        options={optionsOf(
          [
            ...(statements.value ?? []).map(({ id, title, version, projectName, status, isSuperseded }) => ({
              id,
              name: `${title} (v${version})`,
              projectName,
              status: isSuperseded ? 'SUPERSEDED' : status,
            })),
            ...hidden,
          ],
          { none: '—', current: statement.value, isOpen: isApproved },
        )}
      />
      <SelectField
        {...assessment}
        label={t('field.ra')}
        disabled={disabled}
        options={optionsOf(
          [
            ...(assessments.value ?? []).map(({ id, methodStatementId, status, isStale, ...plan }) => ({
              id,
              name: `${plan.methodStatementTitle} (v${plan.methodStatementVersion})`,
              projectName: plan.project,
              // It counts until the plan's next version is approved, though it is stale from its draft on.
              status: isStale && !inForce.includes(methodStatementId) ? 'STALE' : status,
            })),
            ...hidden,
          ],
          { none: '—', current: assessment.value, isOpen: isApproved },
        )}
      />
    </>
  )
}
