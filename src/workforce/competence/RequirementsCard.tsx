/*
 * Draws a folding card with an organisation's requirements, and at most one open form for adding
 * or editing one. Which of the two shows hangs on a single piece of state: a line or the button
 * sets it, the form's onClose clears it, and the button for a new one is hidden meanwhile. The
 * lists arrive as props, so the card fetches nothing itself.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { Project, Site } from '@/organisation/projectsRepository'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Acting } from '../acting'
import type { CompetencyRequirement } from '../workerRecords'
import { RequirementForm } from './RequirementForm'
import { RequirementLine } from './RequirementLine'

interface RequirementsCardProps extends Acting {
  requirements: CompetencyRequirement[]
  projects: Project[]
  sites: Site[]
  countWithTitle: (title: string) => number
  canManage: boolean
  /** Shows who misses the requirement with this id. */
  onShowMissing: (id: string) => void
}

/** What the organisation's work asks of those who do it. */
export function RequirementsCard(props: RequirementsCardProps) {
  // What the card does not use itself goes on to RequirementForm in `form`: projects, sites,
  // countWithTitle and the acting props.
  const { requirements, canManage, onShowMissing, ...form } = props
  const { t } = useTranslation('workforce')
  // Null means no form, an empty object a new requirement without an id, a filled one an edit. The
  // id is also the form's key, so choosing another line remounts the form instead of keeping the
  // former entries.
  const [edited, edit] = useState<Partial<CompetencyRequirement> | null>(null)
  const active = requirements.filter((requirement) => requirement.active)
  // Inactive requirements stay listed but count for neither number nor badge: of three with one
  // inactive, the badge shows 2, and PENDING only if one of those 2 has workersMissing above 0.
  const isMissed = active.some(({ workersMissing }) => workersMissing > 0)
  return (
    <Card
      folds="closed"
      title={t('req.title')}
      summary={<StatusBadge status={isMissed ? 'PENDING' : 'VALID'}>{active.length}</StatusBadge>}
      note={t('req.hint')}
    >
      {requirements.length === 0 && <Note>{t('req.none')}</Note>}
      <Lines>
        {requirements.map((requirement) => (
          <RequirementLine
            key={requirement.id}
            requirement={requirement}
            onEdit={canManage ? () => edit(requirement) : undefined}
            onShowMissing={() => onShowMissing(requirement.id)}
          />
        ))}
      </Lines>
      {edited && (
        <RequirementForm {...form} key={edited.id} requirement={edited} onClose={() => edit(null)} />
      )}
      {canManage && !edited && (
        <ButtonRow>
          <Button variant="ghost" size="sm" onClick={() => edit({})}>
            {t('req.new')}
          </Button>
        </ButtonRow>
      )}
    </Card>
  )
}
