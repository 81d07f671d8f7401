/*
 * Lets managers assign each site of the time service to a project. The sites are fetched only when
 * the button asks for them and are then kept in this component's own state. A choice in a line
 * goes through `act` to the backend, and `done` writes it into that state. Both actions report
 * under the place 'sites', but only the assignment has a success text.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { Project } from '@/organisation/projectsRepository'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { openList } from '@/ui/openList'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { StatusBadge } from '@/ui/StatusBadge'
import { timeLinkRepository, type TimeSite } from '../timeLinkRepository'
import type { Linking } from './linking'
import { Outcome } from './Outcome'

interface SitesCardProps {
  projects: Project[]
  linking: Linking
}

/** To which project the attendance of each site counts. */
export function SitesCard({ projects, linking }: SitesCardProps) {
  const { t } = useTranslation(['timeLink', 'common'])
  const { canManage, busy, act } = linking
  // Null until the sites have been asked for, an empty array when the answer held none. Only the
  // latter shows the note that there are none.
  const [sites, setSites] = useState<TimeSite[] | null>(null)

  // Passes no `says`, as the list that appears is answer enough. An answer without data counts as
  // an empty list.
  const handleShow = () =>
    act('sites', 'sites', () => timeLinkRepository.sites(), { done: (data) => setSites(data?.sites ?? []) })
  // The name tells the sites apart, both here and in the backend call. The key for a site called
  // Depot is 'site Depot', which can't be mistaken for the 'sites' of the button above. While any
  // action runs, all the selects are disabled. A null project removes the assignment; the select
  // stands for it with an empty value.
  const handleProject = (name: string, projectId: string | null) =>
    act('sites', `site ${name}`, () => timeLinkRepository.mapTimeSite(name, projectId), {
      says: () => t('common:saved'),
      // The select shows the `projectId` held in this list, so without the update it would go on
      // showing the old project. The list can't be null here, since the choice was made in one of
      // its lines and nothing sets it back.
      done: () =>
        setSites((shown) => shown!.map((site) => (site.name === name ? { ...site, projectId } : site))),
    })

  return (
    <Card title={t('sites.title')} note={t('sites.hint')}>
      <ButtonRow>
        <Button variant="ghost" loading={busy === 'sites'} onClick={handleShow}>
          {t('sites.show')}
        </Button>
      </ButtonRow>
      {sites?.length === 0 && <Note>{t('sites.none')}</Note>}
      {sites && sites.length > 0 && (
        <Lines>
          {sites.map(({ name, active, projectId }, place) => (
            <Line
              key={name}
              end={
                <SelectField
                  name={`project-${place}`}
                  label={t('sites.project')}
                  value={projectId ?? ''}
                  options={optionsOf(projects, { none: t('sites.notLinked'), current: projectId })}
                  disabled={!canManage || busy !== null}
                  onKeyDown={openList}
                  onChange={({ target }) => handleProject(name, target.value || null)}
                />
              }
            >
              <strong>
                <bdi>{name}</bdi>
              </strong>{' '}
              {!active && <StatusBadge status="CLOSED">{t('sites.inactive')}</StatusBadge>}
            </Line>
          ))}
        </Lines>
      )}
      <Outcome of={linking} place="sites" />
    </Card>
  )
}
