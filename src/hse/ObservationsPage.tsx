/*
 * Lists observations in a register with a search, a choice of open, closed or all, totals, a form
 * for new ones and details to unfold. useRegister holds the loaded items and their search, and
 * this page gives it the texts to search in and the filter for the chosen view. The form and the
 * unfolded entries work through that same register object, so a saved or changed observation shows
 * up in the list. The totals are counted from the register's items, and the badges turn severity
 * and status into tones that StatusBadge knows.
 */
import { useState } from 'react'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatShortDate } from '@/core/formatShortDate'
import { RegisterPage } from '@/core/RegisterPage'
import { canWriteRecords } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { useRegister } from '@/core/useRegister'
import { useTyped } from '@/core/useTyped'
import { useOrgLists } from '@/organisation/useOrgLists'
import { hseRegistersService, type Observation } from '@/registers/hseRegistersService'
import { Choice } from '@/ui/Choice'
import { DotLine } from '@/ui/DotLine'
import { Note } from '@/ui/Note'
import { RecordEntry } from '@/ui/RecordEntry'
import { StatusBadge } from '@/ui/StatusBadge'
import { ObservationDetails } from './observations/ObservationDetails'
import { ObservationForm } from './observations/ObservationForm'

/**
 * The values are status names borrowed from StatusBadge for their look; the words on the badge
 * come from the translations. A new severity needs an entry here, or its badge gets an undefined
 * status.
 */
const SEVERITY_TONES = { LOW: 'ACTIVE', MEDIUM: 'PENDING', HIGH: 'EXPIRING_SOON', CRITICAL: 'EXPIRED' }
/**
 * ACTION_RAISED has a tone of its own here, although the filter below treats it as open.
 */
const STATUS_TONES = { OPEN: 'ACTIVE', ACTION_RAISED: 'PENDING', CLOSED: 'CLOSED' }

/**
 * A choice of the filter, not a status of an observation: OPEN here covers the statuses OPEN and
 * ACTION_RAISED.
 */
type View = 'OPEN' | 'CLOSED' | 'ALL'

/**
 * Takes the view first and returns the test for one observation, so it fits both filter and
 * useRegister. Apart from ALL it compares two booleans: for ACTION_RAISED the left side is false,
 * which equals the right side in the view OPEN (false) and differs from it in CLOSED (true).
 */
const isShown = (view: View) => (observation: Observation) =>
  view === 'ALL' || (observation.status === 'CLOSED') === (view === 'CLOSED')

/**
 * Critical is counted among the open ones, good practice among all. With an open HIGH that stopped
 * work, a closed CRITICAL and a closed GOOD_PRACTICE the result is open 1, critical 1, good 1:
 * stopped work counts as critical whatever its severity, and the closed CRITICAL no longer does.
 */
function countsOf(observations: Observation[]) {
  const open = observations.filter(isShown('OPEN'))
  return {
    open: open.length,
    critical: open.filter(({ severity, stopWork }) => severity === 'CRITICAL' || stopWork).length,
    good: observations.filter(({ observationType }) => observationType === 'GOOD_PRACTICE').length,
  }
}

/** What people see on site, good or bad, until something was done about it. */
export function ObservationsPage() {
  const { t, i18n } = useTranslation(['hseRegisters', 'common'])
  const { profile } = useAuth()
  const [view, setView] = useState<View>('OPEN')
  // Type and category go in as translated labels rather than as their keys, so a search matches
  // the words that the reader sees in the current language. The last argument is true when
  // useTyped holds something for an observation, that is, when its first element is not null.
  const observations = useRegister(
    () => hseRegistersService.listObservations(),
    (observation) => [
      observation.description,
      observation.location,
      observation.projectName,
      observation.contractorName,
      observation.permitNumber,
      observation.reportedByName,
      t(`observations.types.${observation.observationType}`),
      t(`observations.categories.${observation.category}`),
    ],
    isShown(view),
    useTyped('observation')[0] !== null,
  )
  // Loaded once here for both users: the form takes all the lists, the details of each entry take
  // the people.
  const lists = useOrgLists({ people: true, contractors: true })

  return (
    <RegisterPage
      register={observations}
      actions={<RegisterReportButtons reportId="observations" registers={() => import('./hseReports')} />}
      texts={{
        title: t('observations.title'),
        subtitle: t('observations.subtitle'),
        search: t('common:search'),
        add: t('observations.report'),
        none: t(observations.search ? 'common:noResults' : 'none'),
        notLoaded: t('loadError'),
      }}
      totals={
        <>
          <Note>{t('observations.kpis', countsOf(observations.items))}</Note>
          <Choice
            size="sm"
            label={t('observations.filter')}
            value={view}
            onChange={setView}
            options={[
              {
                value: 'OPEN',
                tone: 'neutral',
                label: `${t('observations.status.OPEN')} + ${t('observations.status.ACTION_RAISED')}`,
              },
              { value: 'CLOSED', tone: 'neutral', label: t('observations.status.CLOSED') },
              { value: 'ALL', tone: 'neutral', label: t('observations.all') },
            ]}
          />
        </>
      }
      canAdd={canWriteRecords(profile?.roleKey)}
      renderForm={() => (
        <ObservationForm
          lists={lists}
          {...observations.form}
          onSaved={(saved) => {
            // The new observation is toggled by its id alone, since it isn't in the loaded items
            // yet. The promise of onSaved goes back to the form, which can wait for it.
            observations.entry({ id: saved.observationId }).onToggle()
            return observations.form.onSaved(saved)
          }}
        />
      )}
    >
      {(observation) => (
        <RecordEntry
          {...observations.entry(observation)}
          title={
            <DotLine>
              {t(`observations.types.${observation.observationType}`)}
              {t(`observations.categories.${observation.category}`)}
            </DotLine>
          }
          state={
            <>
              <StatusBadge status={SEVERITY_TONES[observation.severity]}>
                {t(`severity.${observation.severity}`)}
              </StatusBadge>
              {observation.stopWork && (
                <StatusBadge status="EXPIRED">{t('observations.stopped')}</StatusBadge>
              )}
              <StatusBadge status={STATUS_TONES[observation.status]}>
                {t(`observations.status.${observation.status}`)}
              </StatusBadge>
            </>
          }
          about={<TranslatedText text={observation.description} />}
          details={
            <DotLine>
              {formatShortDate(observation.createdAt, i18n.language)}
              {observation.projectName}
              {observation.siteName}
              {observation.permitNumber}
              {observation.contractorName}
              {observation.location && <TranslatedText text={observation.location} />}
              {observation.reportedByName &&
                t('observations.reportedBy', { name: observation.reportedByName })}
            </DotLine>
          }
        >
          <ObservationDetails
            observation={observation}
            people={lists.people}
            action={observations.action}
            onChanged={observations.reload}
          />
        </RecordEntry>
      )}
    </RegisterPage>
  )
}
