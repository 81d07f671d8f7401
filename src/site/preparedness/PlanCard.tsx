/*
 * Shows one emergency plan as a folding card with its facts, contacts, files and the buttons that
 * act on it. The status steers nearly everything: an active plan stands open and can be edited or
 * superseded, any other is folded and can only be read or exported. Both actions go through the
 * `action` of the parent, which also tells which button is busy. The card holds no state of its
 * own and learns of a change only through new props.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatShortDate } from '@/core/formatShortDate'
import type { useAction } from '@/core/useAction'
import { TranslatedText } from '@/core/TranslatedText'
import { AttachmentsCard } from '@/organisation/endingCards'
import { OpenFile } from '@/organisation/OpenFile'
import { AskingButton } from '@/ui/AskingButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { DueIndicator } from '@/core/DueIndicator'
import { Facts } from '@/ui/Facts'
import { StatusBadge } from '@/ui/StatusBadge'
import { registersRepository } from '@/registers/registersRepository'
import type { EmergencyDrill, EmergencyPlan } from '@/registers/siteRecords'
import { typedText } from '@/core/typedText'
import { Contacts } from './Contacts'
import { saveEvacuationPlan } from './saveEvacuationPlan'

interface PlanCardProps {
  plan: EmergencyPlan
  /**
   * May hold drills of other plans too: saveEvacuationPlan keeps those whose planId is the id of
   * this plan.
   */
  drills: EmergencyDrill[]
  projectName: string | undefined
  /**
   * Governs editing and superseding only; the export is offered to readers as well, and for ended
   * plans too.
   */
  canWrite: boolean
  /**
   * Its `busy` is compared with a name that contains the plan's id. For plan P these are `pdf P`
   * and `supersede P`, so cards that share one action do not show each other's spinner.
   */
  action: ReturnType<typeof useAction>
  onEdit: () => void
  /**
   * Handed on as `done` of superseding. The export does without it, since it changes no record.
   */
  onSaved: () => Promise<void>
}

/** A plan as it is needed when something happens: where to go and whom to call. */
export function PlanCard({ plan, drills, projectName, canWrite, action, onEdit, onSaved }: PlanCardProps) {
  const { t, i18n } = useTranslation(['registers', 'hseRegisters', 'common'])
  const { profile } = useAuth()
  // A missing authorityNotifiedAt shows twice: as a pending badge on an active plan, and as a fact
  // without a value.
  const { id, title, status, filePath, authorityNotifiedAt, contacts } = plan
  // Whatever is not ACTIVE is treated as ended: the card starts folded, wears the superseded
  // badge, and loses the due date of the next drill along with the buttons for editing and
  // superseding.
  const isActive = status === 'ACTIVE'
  // Sends the status alone, so the other fields of the plan are not written again. It hangs on an
  // AskingButton, which puts the question first and calls this on the second press.
  const handleSupersede = () =>
    action.run(`supersede ${id}`, () => registersRepository.changePlan(id, { status: 'SUPERSEDED' }), {
      failed: t('saveError'),
      done: onSaved,
    })
  // The name in `run` has to match the one that the button compares with `busy`, or the button
  // would not show that the pdf is being made. Without a profile the paper gets an empty
  // organization.
  const handlePdf = () =>
    action.run(`pdf ${id}`, () => saveEvacuationPlan(plan, drills, profile?.organizationName ?? ''), {
      failed: t('saveError'),
    })

  return (
    <Card
      folds={isActive ? 'open' : 'closed'}
      title={<TranslatedText text={title} />}
      summary={
        isActive ? (
          !authorityNotifiedAt && <StatusBadge status="PENDING">{t('emergency.notNotified')}</StatusBadge>
        ) : (
          <StatusBadge status="CLOSED">{t('emergency.status.SUPERSEDED')}</StatusBadge>
        )
      }
    >
      <Facts
        facts={[
          [t('emergency.assembly'), typedText(plan.assemblyPoints)],
          [
            t('emergency.scenarios'),
            plan.scenarios.length > 0 && (
              <DotLine>{plan.scenarios.map((scenario) => t(`emergency.scenario_.${scenario}`))}</DotLine>
            ),
          ],
          [t('project'), projectName],
          [
            t('emergency.lastDrill'),
            plan.lastDrillAt ? formatShortDate(plan.lastDrillAt, i18n.language) : t('emergency.never'),
          ],
          [
            t('emergency.nextDrill'),
            isActive && plan.nextDrillDue && (
              <DueIndicator compact last={plan.lastBase} due={plan.nextDrillDue} />
            ),
          ],
          [
            t('emergency.authorityNotified'),
            authorityNotifiedAt && formatShortDate(authorityNotifiedAt, i18n.language),
          ],
          [t('emergency.planFile'), filePath && <OpenFile path={filePath}>{t('open')}</OpenFile>],
        ]}
      />
      <Contacts contacts={contacts} />
      <ButtonRow areApart>
        <Button size="sm" variant="ghost" loading={action.busy === `pdf ${id}`} onClick={handlePdf}>
          {t('hseRegisters:evacuation.export')}
        </Button>
        {canWrite && isActive && (
          <>
            <Button size="sm" variant="ghost" onClick={onEdit}>
              {t('common:edit')}
            </Button>
            <AskingButton
              size="sm"
              variant="ghost"
              asks={t('emergency.supersedeAsk')}
              loading={action.busy === `supersede ${id}`}
              onClick={handleSupersede}
            >
              {t('emergency.supersede')}
            </AskingButton>
          </>
        )}
      </ButtonRow>
      <AttachmentsCard folds entity="EMERGENCY_PLAN" entityId={id} prefix={title} />
    </Card>
  )
}
