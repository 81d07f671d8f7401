/*
 * Lists assurance checks with their status, score, plan and the reasons that weighed in. Planned
 * checks offer RecordCheck to whoever may write records; the others show their result, who
 * verified them and when, and a link to a corrective action if there is one. Only the switch for
 * recorded checks is state of this card. The checks and plans come from the parent, which is told
 * through onChanged when a result was recorded.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useAuth } from '@/core/auth'
import { formatShortDate } from '@/core/formatShortDate'
import { canWriteRecords } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import type { useAction } from '@/core/useAction'
import type { useOrgLists } from '@/organisation/useOrgLists'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { TickField } from '@/ui/TickField'
import {
  ASSURANCE_WEIGHT_FACTORS,
  type AssuranceCheck,
  type AssurancePlan,
  pageOf,
} from '../assuranceService'
import { RecordCheck } from './RecordCheck'

/**
 * Maps the status of a check to a status that StatusBadge knows, for its look alone; the text is
 * translated from the check's own status. A new status of a check needs an entry here as well.
 */
const TONES = { PLANNED: 'PENDING', OK: 'VALID', FINDING: 'FAIL', NOT_APPLICABLE: 'NA' }

interface ChecksCardProps {
  checks: AssuranceCheck[]
  /**
   * Used to find the title that belongs to a check's planId.
   */
  plans: AssurancePlan[]
  /**
   * This type and the next are derived from the hooks, so they follow a change there; the hooks
   * are imported as types and not called here.
   */
  people: ReturnType<typeof useOrgLists>['people']
  action: ReturnType<typeof useAction>
  /**
   * Handed on to RecordCheck. Since this card keeps no copy of the checks, a recorded one leaves
   * the list once the parent passes in new ones.
   */
  onChanged: () => Promise<unknown>
}

/** The samples that were picked: those to verify, and if wanted those that were. */
export function ChecksCard({ checks, plans, people, action, onChanged }: ChecksCardProps) {
  const { t, i18n } = useTranslation('assurance')
  const { profile } = useAuth()
  // Off at first, so the card opens with just the work still to be done.
  const [showsRecorded, setShowsRecorded] = useState(false)
  // Switching on adds the recorded checks to the planned ones instead of replacing them.
  const shown = checks.filter(({ status }) => showsRecorded || status === 'PLANNED')

  // Gives undefined if the plan isn't among those passed in, so a check without a known plan is
  // still listed, just without that title.
  function titleOf({ planId }: AssuranceCheck) {
    const plan = plans.find(({ id }) => id === planId)
    return plan && textIn(i18n.language, plan.titleEn, plan.titleAr)
  }
  // Builds the text of the reasons in the fixed order of ASSURANCE_WEIGHT_FACTORS, whatever the
  // order in the check. A factor that is missing or zero is left out: with 3 for one factor, 0 for
  // a second and 2 for a third, the text has the first label with 3 and the third with 2. If none
  // remains the result is an empty string, and the note about the reasons isn't shown.
  const whyOf = ({ reasons }: AssuranceCheck) =>
    ASSURANCE_WEIGHT_FACTORS.filter((factor) => reasons[factor])
      .map((factor) => `${t(`weight.${factor}`)} ${reasons[factor]}`)
      .join('، ')

  return (
    <Card title={t('checks.title')}>
      <Stack>
        <TickField
          name="shows-recorded"
          label={t('checks.showDone')}
          isSwitch
          isTicked={showsRecorded}
          onChange={setShowsRecorded}
        />
        {shown.length === 0 && <Note>{t('checks.empty')}</Note>}
        <Lines>
          {shown.map((check) => (
            <Line key={check.id} name={textIn(i18n.language, check.label, check.labelAr)}>
              <Stack>
                <div>
                  <Link to={pageOf(check)}>
                    <strong>
                      <TranslatedText text={textIn(i18n.language, check.label, check.labelAr)} />
                    </strong>
                  </Link>
                  <DotLine>
                    <StatusBadge status={TONES[check.status]}>
                      {t(`checks.status.${check.status}`)}
                    </StatusBadge>
                    {t(`object.${check.objectType}`)}
                    {`${t('checks.score')} ${check.score}`}
                    {titleOf(check)}
                  </DotLine>
                  {whyOf(check) && (
                    <Note>
                      {t('checks.why')}: {whyOf(check)}
                    </Note>
                  )}
                  {check.status !== 'PLANNED' && (
                    <>
                      <TranslatedText as="div" text={check.resultNote} />
                      <DotLine>
                        {check.verifiedByName}
                        {formatShortDate(check.verifiedAt, i18n.language)}
                        {check.correctiveActionId && (
                          <Link to={`/corrective-actions?focus=${check.correctiveActionId}`}>
                            {t('checks.action')}
                          </Link>
                        )}
                      </DotLine>
                    </>
                  )}
                </div>
                {check.status === 'PLANNED' && canWriteRecords(profile?.roleKey) && (
                  <RecordCheck check={check} people={people} action={action} onChanged={onChanged} />
                )}
              </Stack>
            </Line>
          ))}
        </Lines>
      </Stack>
    </Card>
  )
}
