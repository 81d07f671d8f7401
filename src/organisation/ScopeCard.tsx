import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Fold } from '@/ui/Fold'
import styles from './places/places.module.css'
import { ScopeForm } from './places/ScopeForm'
import { projectsRepository, type ScopeRecordType } from './projectsRepository'

interface ScopeCardProps {
  type: ScopeRecordType
  id: string
  canEdit: boolean
  /** For pages of many cards: the card starts folded, to where the record lies. */
  folds?: boolean
  /** Without a card of its own, for records that are one already: it folds, too. */
  compact?: boolean
  onChanged?: () => void
}

/** Places a record on a project and a site. It can be changed only once it is known where the record lies now. */
export function ScopeCard({ type, id, canEdit, folds, compact, onChanged }: ScopeCardProps) {
  const { t } = useTranslation('projects')
  const navigate = useNavigate()
  const places = useLoaded(() => projectsRepository.list())
  const scope = useLoaded(() => projectsRepository.getScope(type, id), [type, id])
  const isEmpty = places.value?.projects.length === 0 && places.value.sites.length === 0

  const { projectId, siteId } = scope.value ?? {}
  const where =
    places.value?.projects.find((project) => project.id === projectId) ??
    places.value?.sites.find((site) => site.id === siteId)

  const isKnown = Boolean(places.value && scope.value)
  // A project's name that was typed elsewhere counts for none.
  const isMissing = canEdit && isKnown && !projectId && places.value!.projects.length > 0

  // Begun again once it is known whether it starts open.
  const key = String(isKnown)
  const content = (
    <>
      <ErrorMessage>{places.failure || scope.failure}</ErrorMessage>
      {isEmpty && (
        <p className={styles.none}>
          {t('scope.none')}
          <Button size="sm" variant="ghost" onClick={() => navigate('/projects')}>
            {t('scope.add')}
          </Button>
        </p>
      )}
      {places.value && scope.value && !isEmpty && (
        <ScopeForm
          key={`${type} ${id}`}
          places={places.value}
          known={scope.value}
          canEdit={canEdit}
          save={(chosen) => projectsRepository.setScope(type, id, chosen)}
          onSaved={() => {
            void scope.reload()
            onChanged?.()
          }}
        />
      )}
    </>
  )
  if (compact)
    return (
      <Fold key={key} title={t('scope.title')} summary={where?.name} startsOpen={isMissing}>
        {content}
      </Fold>
    )
  return (
    <Card
      key={key}
      title={t('scope.title')}
      {...(folds && { folds: isMissing ? 'open' : 'closed', summary: where?.name })}
    >
      {content}
    </Card>
  )
}
