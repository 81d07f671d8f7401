/*
 * Shows everything about one critical control: a form to verify it, its facts and its past
 * verifications. The form appears for active, site-wide controls and for users who may write
 * records; those tied to permits get a note instead. The form and the history lines share the
 * page's single action, and whatever the form saves ends with a reload through onChanged.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'
import { canWriteRecords, isOwnerOrAdmin } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { Fold } from '@/ui/Fold'
import { FromTo } from '@/ui/FromTo'
import { Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { type CriticalControl, openFailures } from '../criticalControlRepository'
import { VerificationLine } from './VerificationLine'
import { VerifyControlForm } from '../VerifyControlForm'

/**
 * An empty text is passed on as it is, without wrapping it in an element, so Facts gets a falsy
 * value for a field left blank.
 */
const typed = (text: string) => text && <TranslatedText text={text} />

interface ControlDetailsProps {
  control: CriticalControl
  projectName: string | undefined
  /**
   * Handed down by the page, so that its busy key and error cover the form and the verification
   * lines alike.
   */
  action: ReturnType<typeof useAction>
  /**
   * Has to resolve once the control has been read again, because the form and the action wait for
   * it.
   */
  onChanged: () => Promise<unknown>
  onEdit: () => void
}

/**
 * Two different rights apply: recording a verification takes the right to write records, editing
 * the control takes an owner or admin. A control that is not active loses its form but keeps its
 * facts and history.
 */
export function ControlDetails({ control, projectName, action, onChanged, onEdit }: ControlDetailsProps) {
  const { t, i18n } = useTranslation(['criticalControls', 'permits', 'policies'])
  const { profile } = useAuth()
  const { requiredCompetency, verifications } = control
  const day = (date: string | null) => (date ? formatShortDate(date, i18n.language) : '—')

  // Only failures without a permit are offered for resolving, since this form records for the
  // site. Independence is mentioned just when more than one level is required: with levelsRequired
  // 1 it is left out even if the flag is set. The history starts open with up to 5 verifications
  // and folded from 6 on. A control without a known project name is shown as applying to all
  // projects.
  return (
    <>
      {control.status === 'ACTIVE' &&
        canWriteRecords(profile?.roleKey) &&
        (control.scope === 'SITE' ? (
          <section>
            <strong>{t('verify.siteTitle')}</strong>
            <VerifyControlForm
              control={control}
              permitId={null}
              openFailures={openFailures(control).filter(({ permitId }) => permitId === null)}
              run={(key, operation, done) =>
                action.run(key, operation, {
                  failed: t('saveError'),
                  done: async () => {
                    // Clears the form's entries first, then reads the control again, so the action
                    // counts as done only when the new verification is on the page.
                    await done()
                    await onChanged()
                  },
                })
              }
              busy={action.busy}
              reread={onChanged}
            />
          </section>
        ) : (
          <Note>{t('verify.fromPermit')}</Note>
        ))}
      <Facts
        facts={[
          [t('field.hazard'), typed(control.hazard), true],
          [t('field.unwantedEvent'), typed(control.unwantedEvent), true],
          [t('field.objective'), typed(control.objective), true],
          [t('field.performanceRequirement'), typed(control.performanceRequirement), true],
          [t('field.verificationMethod'), typed(control.verificationMethod), true],
          [t('field.implementationResponsibility'), typed(control.implementationResponsibility)],
          [t('field.verificationResponsibility'), typed(control.verificationResponsibility)],
          [t('field.owner'), control.ownerName],
          [
            t('field.requiredCompetency'),
            requiredCompetency && codeText('policies', 'activity', requiredCompetency),
          ],
          [t('field.frequencyDays'), t('everyDays', { count: control.frequencyDays })],
          [
            t('field.levelsRequired'),
            <DotLine key="levels">
              {t(`levelsUpTo.${control.levelsRequired}`)}
              {control.independent && control.levelsRequired > 1 && t('field.independent')}
            </DotLine>,
          ],
          [t('field.failureResponse'), t(`response.${control.failureResponse}`)],
          [t('field.permitTypes'), control.permitTypes.map((type) => t(`permits:type.${type}`)).join('، ')],
          [t('field.project'), projectName ?? t('allProjects')],
          [
            t('field.effective'),
            <FromTo key="effective" from={day(control.effectiveFrom)} to={day(control.effectiveTo)} />,
          ],
          [t('field.titleAr'), control.titleAr],
          [t('field.titleEn'), control.titleEn],
        ]}
      />
      <Fold title={t('history')} summary={verifications.length} startsOpen={verifications.length < 6}>
        {verifications.length === 0 && <Note>{t('noVerifications')}</Note>}
        <Lines>
          {verifications.map((verification) => (
            <VerificationLine key={verification.id} verification={verification} action={action} />
          ))}
        </Lines>
      </Fold>
      {isOwnerOrAdmin(profile) && (
        <ButtonRow>
          <Button variant="ghost" onClick={onEdit}>
            {t('edit')}
          </Button>
        </ButtonRow>
      )}
    </>
  )
}
