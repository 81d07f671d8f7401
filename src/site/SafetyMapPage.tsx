/*
 * Loads one board through liveSiteService and derives both the places and the hazards from it, so
 * the plot, the cards and the hazard list show the same reading. Owners and admins also get an
 * editor at the foot of the page, for one zone at a time. A save there calls reload, and the
 * places are worked out again from the board that comes back.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { isOwnerOrAdmin } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useInSight } from '@/core/useSeenAgain'
import { useOrgLists } from '@/organisation/useOrgLists'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { CardGrid } from '@/ui/CardGrid'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { PageLayout } from '@/ui/PageLayout'
import { HazardLines } from './liveSite/HazardLines'
import { liveSiteService, type SiteZone } from './liveSite/liveSiteService'
import { placesOfWork } from './liveSite/placesOfWork'
import { ZoneCard } from './liveSite/ZoneCard'
import { ZoneEditor } from './liveSite/ZoneEditor'
import { ZonePlot } from './liveSite/ZonePlot'

/** The site zone by zone: what goes on in each, and what is wrong there. */
export function SafetyMapPage() {
  const { t } = useTranslation('hseRegisters')
  // Guards the button for a new zone and the edit handler of the cards. A place without a zone
  // gets no handler even here, as there is nothing to hand to the editor.
  const canManage = isOwnerOrAdmin(useAuth().profile)
  const { value: board, failure, hasAnswered, reload, refresh } = useLoaded(() => liveSiteService.readBoard())
  useInSight(refresh)
  const { projects } = useOrgLists()
  const action = useAction()
  // Null shows the button for a new zone, an empty object opens an empty editor, and a zone opens
  // the editor on it. The editor is keyed by the id, so going from one zone straight to another
  // mounts it afresh instead of carrying over what was typed for the first.
  const [edited, edit] = useState<Partial<SiteZone> | null>(null)
  // Without a board both lists are empty: the plot is still drawn, but the cards and the hazards
  // are left out.
  const places = board ? placesOfWork(board) : []
  const hazards = board?.observations ?? []

  return (
    <PageLayout wide title={t('map.title')} subtitle={t('map.subtitle')}>
      <ErrorMessage>{action.error || failure}</ErrorMessage>
      <Note>{t('map.basis')}</Note>
      {!hasAnswered && <LoadingState />}
      <ZonePlot places={places} />
      {places.length > 0 && (
        <CardGrid>
          {places.map((place) => (
            <ZoneCard
              key={place.key}
              place={place}
              onEdit={canManage && place.zone ? () => edit(place.zone) : undefined}
            />
          ))}
        </CardGrid>
      )}
      {hazards.length > 0 && (
        <Card title={t('map.hazards')}>
          <HazardLines hazards={hazards} />
        </Card>
      )}
      {canManage &&
        (edited ? (
          <Card>
            <ZoneEditor
              key={edited.id}
              zone={edited}
              projects={projects}
              action={action}
              onSaved={reload}
              onClose={() => edit(null)}
            />
          </Card>
        ) : (
          <ButtonRow>
            <Button variant="ghost" onClick={() => edit({})}>
              <Plus size={16} aria-hidden />
              {t('map.newZone')}
            </Button>
          </ButtonRow>
        ))}
    </PageLayout>
  )
}
