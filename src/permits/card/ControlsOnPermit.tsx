/*
 * Lists the critical controls of a permit and lets those of scope PERMIT be verified in place,
 * while those of scope SITE point to their own page. Code, title and state come from the permit;
 * levels, earlier verifications and the method come from a list that is loaded separately and
 * matched by id. The form sends through the page's act, and once it is done it closes, the list is
 * read again and the fold is opened.
 */
import { Fragment, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { apart } from '@/core/apart'
import { isPermitsOnlyRole } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import {
  CONTROL_STATE_TONES,
  criticalControlRepository,
  openFailures,
} from '@/planning/criticalControlRepository'
import { VerifyControlForm } from '@/planning/VerifyControlForm'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { openFold } from '@/ui/openFold'
import { StatusBadge } from '@/ui/StatusBadge'
import { isLive, isOver } from '../permitRecords'
import type { PermitPart } from './PermitCard'

/**
 * Serves for the state of a control and for the result of a single verification alike, so what
 * does not apply counts as held in both.
 */
const HOLDS = ['VERIFIED', 'NOT_APPLICABLE']

/** The barriers that must not fail in this work, each to be checked before it begins. */
export function ControlsOnPermit({ permit, page }: PermitPart) {
  const { t, i18n } = useTranslation('criticalControls')
  const { id, criticalControls, status } = permit
  // Id of the control whose form is open, or null. As there is one value for all rows, opening a
  // form closes the other.
  const [verifying, setVerifying] = useState<string | null>(null)
  // Stands before the early return because hooks must run in the same order on each render. The
  // list is not asked for by permit, so verifications and failures are narrowed by permitId below.
  const controls = useLoaded(() => criticalControlRepository.list(), [id])
  if (criticalControls.length === 0) return null
  // With the states VERIFIED, NOT_APPLICABLE and NOT_VERIFIED this is 2, and the summary reads
  // 2/3.
  const held = criticalControls.filter(({ state }) => HOLDS.includes(state)).length
  // A check that is due again since says nothing of work that is over.
  const standsToday = !isOver(status)
  // Also decides whether the fold may start open. Once the permit is over this is false, and the
  // button then depends on mayResolve and a failure that is still open.
  const mayVerify = page.canWrite && standsToday
  // A failure outlives its permit until somebody resolves it.
  const mayResolve = page.canWrite && !isLive(status)
  return (
    <Fold
      id={`controls-${id}`}
      title={t('permitCard.title')}
      summary={standsToday && `${held}/${criticalControls.length}`}
      startsOpen={mayVerify && permit.blockers.some(({ code }) => code === 'CRITICAL_CONTROL_NOT_VERIFIED')}
    >
      <Note>{t('permitCard.hint')}</Note>
      <Lines>
        {criticalControls.map((control) => {
          // Undefined until the list has arrived, or if the control is not in it. The row then
          // shows what the permit knows, without levels or method, and no form opens even when the
          // button is pressed.
          const record = controls.value?.find((one) => one.id === control.id)
          // Failures found under other permits are left out: they neither bring up the button here
          // nor reach this form. Of one failure on p1 and one on p2, the card of p1 passes on the
          // first alone.
          const failures = record ? openFailures(record).filter(({ permitId }) => permitId === id) : []
          return (
            <Fragment key={control.id}>
              <Line
                end={
                  <>
                    {(standsToday || failures.length > 0) && (
                      <StatusBadge status={CONTROL_STATE_TONES[control.state]}>
                        {t(`state.${control.state}`)}
                      </StatusBadge>
                    )}
                    {control.scope === 'PERMIT' && (mayVerify || (mayResolve && failures.length > 0)) && (
                      <Button
                        size="sm"
                        variant={verifying === control.id ? 'primary' : 'ghost'}
                        aria-pressed={verifying === control.id}
                        onClick={() => {
                          // A second press on the same control closes its form. The reload is not
                          // waited for, so the form need not hold the newest failures at first and
                          // receives them through record and failures once they are read.
                          setVerifying(verifying === control.id ? null : control.id)
                          // Somebody may have found that it failed.
                          void controls.reload()
                        }}
                      >
                        {t('permitCard.verify')}
                      </Button>
                    )}
                  </>
                }
              >
                <strong>{control.code}</strong> · {textIn(i18n.language, control.titleEn, control.titleAr)}
                {control.scope === 'SITE' && (
                  <>
                    {' · '}
                    {isPermitsOnlyRole(page.me?.roleKey, page.me?.isOwner) ? (
                      t('permitCard.siteControl')
                    ) : (
                      <Link to={`/critical-controls?focus=${control.id}`}>{t('permitCard.siteControl')}</Link>
                    )}
                  </>
                )}
                {record && control.scope === 'PERMIT' && record.levelsRequired > 1 && (
                  <Note>
                    <DotLine>
                      {t(`levelsUpTo.${record.levelsRequired}`)}
                      {record.independent && t('field.independent')}
                      {record.verifications
                        .filter(
                          ({ permitId, version, result }) =>
                            permitId === id && version === record.version && HOLDS.includes(result),
                        )
                        .map(({ level, verifierName }) => `${t(`level.${level}`)}: ${apart(verifierName)}`)}
                    </DotLine>
                  </Note>
                )}
                {record?.verificationMethod && (
                  <Note>
                    <TranslatedText text={record.verificationMethod} />
                  </Note>
                )}
              </Line>
              {verifying === control.id && record && (
                <Line>
                  <VerifyControlForm
                    control={record}
                    permitId={id}
                    openFailures={failures}
                    run={page.act}
                    busy={page.busy}
                    reread={controls.reload}
                    onDone={async () => {
                      setVerifying(null)
                      // Waited for, so that the fold is opened after the reload and not while the
                      // rows are still changing.
                      await controls.reload()
                      // Without its form the page would stand at its end.
                      openFold(`controls-${id}`)
                    }}
                  />
                </Line>
              )}
            </Fragment>
          )
        })}
      </Lines>
    </Fold>
  )
}
