/*
 * Lists the critical controls with three figures above them and an editor for owners and admins.
 * `useRegister` holds the records and supplies the props for the form, the entries and the
 * actions, so a change made in the details comes back through its `reload`. People and projects
 * are loaded separately to fill the editor, and the projects also give each entry its project
 * name.
 */
import { CircleAlert, ShieldCheck, ShieldQuestion } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { RegisterPage } from '@/core/RegisterPage'
import { isOwnerOrAdmin } from '@/core/roles'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { useRegister } from '@/core/useRegister'
import { peopleRepository, withName } from '@/organisation/peopleRepository'
import { projectName, projectsRepository } from '@/organisation/projectsRepository'
import { DotLine } from '@/ui/DotLine'
import { Note } from '@/ui/Note'
import { RecordEntry } from '@/ui/RecordEntry'
import { StatusBadge } from '@/ui/StatusBadge'
import { TickField } from '@/ui/TickField'
import { Tile } from '@/ui/Tile'
import { TileBand } from '@/ui/TileBand'
import { ControlDetails } from './controls/ControlDetails'
import { ControlEditor } from './controls/ControlEditor'
import {
  CONTROL_STATE_TONES,
  type CriticalControl,
  criticalControlRepository,
  openFailures,
} from './criticalControlRepository'

/**
 * Concerns SITE controls only. One with no `siteState` at all counts as unverified too, because
 * just VERIFIED and NOT_APPLICABLE are let off.
 */
const isUnverified = ({ scope, siteState }: CriticalControl) =>
  scope === 'SITE' && siteState !== 'VERIFIED' && siteState !== 'NOT_APPLICABLE'

/**
 * Retired controls are dropped first, so the figures stay the same when the tick shows them in the
 * list. `failing` adds up failures, not controls: two active controls with 2 and 1 open failures
 * give 3.
 */
function countsOf(controls: CriticalControl[]) {
  const active = controls.filter(({ status }) => status === 'ACTIVE')
  return {
    active: active.length,
    failing: active.flatMap(openFailures).length,
    siteUnverified: active.filter(isUnverified).length,
  }
}

/** The barriers that must not fail. */
export function CriticalControlsPage() {
  const { t, i18n } = useTranslation(['criticalControls', 'common'])
  const { profile } = useAuth()
  const [showsRetired, setShowsRetired] = useState(false)
  // The second function gives the texts of a control to search in, its code and both titles, so a
  // title is found in either language. The third decides which controls are listed, and reads the
  // tick anew on each render.
  const controls = useRegister(
    () => criticalControlRepository.list(),
    ({ code, titleAr, titleEn }) => [code, titleAr, titleEn],
    ({ status }) => showsRetired || status === 'ACTIVE',
  )
  // Feeds the editor's choice of people, where only those with the status `active` are offered. It
  // is empty until loaded, and the list of controls does not wait for it.
  const people = useLoaded(() => peopleRepository.listPeople())
  const places = useLoaded(() => projectsRepository.list())
  // Puts the result of `projectName` in `name`, which is what the entries below look up by
  // `projectId`. Until the projects have loaded the lookup finds nothing and the details get
  // undefined.
  const projects = (places.value?.projects ?? []).map((project) => ({
    ...project,
    name: projectName(project),
  }))
  // Worked out on each render from the register's items, so the tiles follow a reload without
  // state of their own.
  const counts = countsOf(controls.items)

  return (
    <RegisterPage
      register={controls}
      texts={{
        title: t('title'),
        subtitle: t('subtitle'),
        search: t('common:search'),
        add: t('new'),
        none: t('empty'),
        notLoaded: t('loadError'),
      }}
      totals={
        <>
          <TileBand>
            <Tile icon={ShieldCheck} value={counts.active} label={t('kpi.active')} />
            <Tile
              icon={CircleAlert}
              value={counts.failing}
              label={t('kpi.failing')}
              tone={counts.failing > 0 ? 'danger' : 'none'}
            />
            <Tile
              icon={ShieldQuestion}
              value={counts.siteUnverified}
              label={t('kpi.siteUnverified')}
              tone={counts.siteUnverified > 0 ? 'danger' : 'none'}
            />
          </TileBand>
          <Note>{t('basis')}</Note>
          <TickField
            name="show-retired"
            label={t('showRetired')}
            isTicked={showsRetired}
            onChange={setShowsRetired}
          />
        </>
      }
      canAdd={isOwnerOrAdmin(profile)}
      renderForm={(control) => (
        <ControlEditor
          key={control.id}
          control={control}
          people={(people.value ?? []).filter(({ status }) => status === 'active').map(withName)}
          projects={projects}
          {...controls.form}
        />
      )}
    >
      {(control) => {
        // Counted for a retired control as well, so its entry can carry a failure badge that the
        // tile above leaves out.
        const failures = openFailures(control).length
        return (
          <RecordEntry
            {...controls.entry(control)}
            title={
              <>
                {control.code} · <bdi>{textIn(i18n.language, control.titleEn, control.titleAr)}</bdi>
              </>
            }
            state={
              <>
                {control.status === 'RETIRED' && (
                  <StatusBadge status="CANCELLED">{t('status.RETIRED')}</StatusBadge>
                )}
                {control.siteState && (
                  <StatusBadge status={CONTROL_STATE_TONES[control.siteState]}>
                    {t(`state.${control.siteState}`)}
                  </StatusBadge>
                )}
                {failures > 0 && (
                  <StatusBadge status="FAIL">{t('openFailures', { count: failures })}</StatusBadge>
                )}
              </>
            }
            details={
              <DotLine>
                {t(`scope.${control.scope}`)}
                {`v${control.version}`}
              </DotLine>
            }
          >
            <ControlDetails
              control={control}
              projectName={projects.find(({ id }) => id === control.projectId)?.name}
              action={controls.action}
              onChanged={controls.reload}
              onEdit={() => controls.edit(control)}
            />
          </RecordEntry>
        )
      }}
    </RegisterPage>
  )
}
