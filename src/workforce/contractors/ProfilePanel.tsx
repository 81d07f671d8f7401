/*
 * Fetches a contractor's profile when asked and shows it as a report: eligibility,
 * prequalification, documents, figures and sites. The profile state drives the view, with null
 * showing the opening button and a loaded profile the whole section. Opening and refreshing share
 * one handler and one busy key. The parts below receive pieces of the same profile, so what is on
 * screen comes from a single answer of the repository.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { formatShortDate } from '@/core/formatShortDate'
import type { ContractorProfile } from '@/registers/contractorRecords'
import { registersRepository } from '@/registers/registersRepository'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Acting } from '../acting'
import { ContractorIssues } from './ContractorIssues'
import { stateBadge } from './documentSummary'
import styles from './contractors.module.css'
import { ProfileBySite } from './ProfileBySite'
import { ProfileFigures } from './ProfileFigures'

/**
 * Takes only the action from Acting: reading a profile saves nothing, so there is no onSaved, and
 * the failure text is set here.
 */
interface ProfilePanelProps extends Pick<Acting, 'action'> {
  contractorId: string
}

/** A contractor's record with the organisation, for those who decide about it. */
export function ProfilePanel({ contractorId, action }: ProfilePanelProps) {
  const { t, i18n } = useTranslation(['registers', 'common'])
  // Close sets this back to null, which drops the report; opening it again therefore makes a new
  // request.
  const [profile, setProfile] = useState<ContractorProfile | null>(null)
  // The contractor id is part of the key, so panels of different contractors sharing one action
  // don't show each other's loading state.
  const subject = `profile ${contractorId}`
  // Serves both the open and the refresh button. A refresh doesn't clear the profile first, so the
  // report stays readable while the new one is on its way.
  const handleLoad = () =>
    action.run(subject, () => registersRepository.getContractorProfile(contractorId), {
      failed: t('contractors.profile.loadError'),
      done: setProfile,
    })

  // Must stay below the hooks, which React expects in the same order on each render. The code
  // after it can rely on a profile.
  if (!profile) {
    return (
      <Button variant="ghost" loading={action.busy === subject} onClick={handleLoad}>
        {t('contractors.profile.open')}
      </Button>
    )
  }

  // An empty eligibilityIssues list is what counts as eligible here. A single issue is enough to
  // replace the success notice with the danger one that lists them.
  const { eligibilityIssues, prequalification, documents, bySite } = profile
  // Used for the prequalification and the documents. Both test for a date before calling it, so a
  // document without an expiry gets its own words.
  const date = (day: string | null) => formatShortDate(day, i18n.language)
  // The document badges use their position as key, which suits them because they hold no state and
  // the list is replaced as a whole. The table by site is left out when there are no sites, so no
  // bare heading appears. The moment of preparation comes from the profile, not from the clock of
  // the browser.
  return (
    <section className={styles.parts}>
      <strong>{t('contractors.profile.title')}</strong>{' '}
      <Note>
        {t('contractors.profile.prepared', { date: formatMoment(profile.generatedAt, i18n.language) })}
      </Note>
      {eligibilityIssues.length === 0 ? (
        <Notice tone="success" title={t('contractors.profile.noIssues')} />
      ) : (
        <Notice
          tone="danger"
          title={`${t('contractors.profile.eligible')}: ${t('contractors.prequal.answers.NO')}`}
        >
          <ContractorIssues issues={eligibilityIssues} />
        </Notice>
      )}
      <Facts
        facts={[
          [
            t('contractors.prequal.title'),
            prequalification ? (
              <DotLine>
                {codeText('registers', 'contractors.profile.statuses', prequalification.status)}
                {`${prequalification.score}/${prequalification.maxScore}`}
                {prequalification.validUntil &&
                  t('contractors.profile.validUntil', { date: date(prequalification.validUntil) })}
              </DotLine>
            ) : (
              t('contractors.profile.none')
            ),
          ],
        ]}
      />
      <ButtonRow>
        {documents.map(({ kind, state, expiresAt }, place) => (
          <StatusBadge key={place} status={stateBadge(state)}>
            {codeText('registers', 'contractors.docs.kinds', kind)}{' '}
            {expiresAt ? date(expiresAt) : t('contractors.profile.noExpiry')}
          </StatusBadge>
        ))}
      </ButtonRow>
      <ProfileFigures profile={profile} />
      {bySite.length > 0 && <ProfileBySite rows={bySite} />}
      <Note>{t('contractors.profile.note')}</Note>
      <ButtonRow>
        <Button size="sm" variant="ghost" loading={action.busy === subject} onClick={handleLoad}>
          {t('contractors.profile.refresh')}
        </Button>
        <Button size="sm" variant="ghost" onClick={() => setProfile(null)}>
          {t('common:close')}
        </Button>
      </ButtonRow>
    </section>
  )
}
