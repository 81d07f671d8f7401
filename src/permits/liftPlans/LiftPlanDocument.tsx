/*
 * Lays out one lift plan as a document to print: header, permit number, diagram, the details that
 * were filled in, the calculations, the people, the checks before the start and who signed. It
 * fetches nothing and keeps no state: `printLiftPlan` loads this module, passes the stored plan
 * with the organization's name, and prints the result. Doubts appear at two levels. Those about
 * the slings of one run stand beside that run, and those from `doubtsAboutPlan`, which compare the
 * runs with the plan's own details, stand below the table.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { DangerInk } from '@/documents/DangerInk'
import { DocumentFacts } from '@/documents/DocumentFacts'
import { DocumentHeader } from '@/documents/DocumentHeader'
import { DocumentRegister } from '@/documents/DocumentRegister'
import { DocumentSection } from '@/documents/DocumentSection'
import { DocumentTable } from '@/documents/DocumentTable'
import type { DocumentTone } from '@/documents/ToneMark'
import { doubtsAboutSling } from '../engineering/doubtAbout'
import { resultBadge, resultText } from '../engineering/resultBadge'
import type { LiftPlan } from '../liftPlanService'
import { nameOfRun } from './describeLiftPlanGap'
import { doubtsAboutPlan } from './doubtsAboutPlan'
import { LiftDiagram } from './LiftDiagram'
import { LIFT_PLAN_DETAIL_FIELDS } from './liftPlanFields'

/**
 * A status that is not listed here falls back to 'attention' in the header, so a plan that is
 * still a draft or under review never prints in the tone of an approved one.
 */
const TONES: Partial<Record<LiftPlan['status'], DocumentTone>> = {
  APPROVED: 'ok',
  REJECTED: 'stop',
  SUPERSEDED: 'stop',
}

interface LiftPlanDocumentProps {
  plan: LiftPlan
  organization: string
}

/** A plan as it hangs where the lift is made. */
export function LiftPlanDocument({ plan, organization }: LiftPlanDocumentProps) {
  const { t, i18n } = useTranslation('engineering')
  const { details, calculations, personnel, prestartChecks } = plan
  // Keeps the order of `LIFT_PLAN_DETAIL_FIELDS` and drops a detail that is an empty string as
  // well as one that is absent, so no row is printed without content. The equipment type is not in
  // that list and gets no row here.
  const said = LIFT_PLAN_DETAIL_FIELDS.filter(({ key }) => details[key])
  return (
    <article>
      <DocumentHeader
        notes={[]}
        title={t('plan.printTitle')}
        number={`${plan.planNumber} r${plan.revision}`}
        subject={plan.title}
        organization={organization}
        state={{ text: t(`plan.st.${plan.status}`), tone: TONES[plan.status] ?? 'attention' }}
      />
      <DocumentFacts facts={[{ name: t('plan.permit'), value: plan.permitNumber }]} />
      <DocumentSection title={t('plan.printTitle')} isWhole>
        <LiftDiagram details={details} />
        <p>{t('plan.diagramNote')}</p>
      </DocumentSection>
      <DocumentTable
        none="—"
        rows={said.map(({ key }) => ({
          id: key,
          name: codeText('engineering', 'field', key),
          content: details[key],
        }))}
      />
      <DocumentSection title={t('plan.calculations')}>
        <DocumentTable
          none="—"
          rows={calculations.map((run) => {
            const { id, calculatorKey, label, result, loadKg, radiusM, computedAt } = run
            // Load and radius are compared with null, so a 0 is still printed. A missing one
            // leaves `false`, and a run without a result leaves an empty string. With a `loadKg`
            // of 5000 and a `radiusM` of null, the line has the load but no word of a radius.
            const content = [
              resultText(run),
              loadKg !== null && `${t('in.loadMassKg')}: ${loadKg}`,
              radiusM !== null && `${t('in.radiusM')}: ${radiusM}`,
              Object.entries(result ?? {})
                .map(([key, value]) => `${codeText('engineering', 'out', key)}: ${value}`)
                .join(', '),
              formatMoment(computedAt, i18n.language),
            ]
            // Takes out the `false` and empty parts first, or the line would show "false" or two
            // separators in a row.
            const text = content.filter(Boolean).join(' · ')
            // The slings of each run are judged against the smallest angle that this plan allows.
            // Without doubts the joined text is empty, and no second `DangerInk` is drawn.
            const doubts = doubtsAboutSling(run.slingInputs, plan.minSlingAngleDeg).join(' ')
            // A rejected run has its whole line in `DangerInk`. Doubts get it in any case, because
            // a run that passed can still have slings that are in doubt.
            return {
              id,
              name: nameOfRun(calculatorKey, label),
              content: (
                <>
                  {resultBadge(run) === 'REJECTED' ? <DangerInk>{text}</DangerInk> : text}{' '}
                  {doubts && <DangerInk>{doubts}</DangerInk>}
                </>
              ),
            }
          })}
        />
        {doubtsAboutPlan(plan).map((doubt) => (
          <p key={doubt}>
            <DangerInk>{doubt}</DangerInk>
          </p>
        ))}
      </DocumentSection>
      <DocumentSection title={t('plan.personnel')} isWhole>
        <DocumentRegister
          columns={[t('plan.role'), t('plan.name')]}
          rows={personnel.map(({ role, name }, place) => ({
            id: String(place),
            cells: [codeText('engineering', 'role', role), name],
          }))}
        />
      </DocumentSection>
      <DocumentSection title={t('plan.checks')} isWhole>
        <DocumentRegister
          columns={[t('plan.checkItem'), t('plan.done')]}
          rows={prestartChecks.map(({ item, done }, place) => ({
            id: String(place),
            cells: [item, done ? '✓' : '—'],
          }))}
        />
      </DocumentSection>
      <DocumentFacts
        facts={[
          { name: t('plan.author'), value: plan.createdByName },
          { name: t('plan.reviewer'), value: plan.reviewedByName ?? '—' },
          {
            name: t('plan.approver'),
            value: [plan.approvedByName, plan.approvalNote].filter(Boolean).join(' · ') || '—',
          },
        ]}
      />
    </article>
  )
}
