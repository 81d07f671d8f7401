/*
 * Links a reference to its predecessor and successor, and lets an owner name a successor. The
 * candidates are fetched when the owner opens the form, not with the page, and onChanged is handed
 * to the form as onDone so that the page can reload afterwards.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useAuth } from '@/core/auth'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import {
  referenceLibraryService,
  type ReferenceRecord,
  type SupersedeCandidate,
} from '../referenceLibraryService'
import styles from './detail.module.css'
import { SupersessionForm } from './SupersessionForm'

interface RelationshipsCardProps {
  reference: ReferenceRecord
  onChanged: () => Promise<unknown>
}

/** What this reference replaced and what replaced it, and for the owner the way to replace it. */
export function RelationshipsCard({ reference, onChanged }: RelationshipsCardProps) {
  const { id, status, supersedesId, supersededById } = reference
  const { t } = useTranslation('references')
  const { profile } = useAuth()
  const [isOpen, setOpen] = useState(false)
  const [candidates, setCandidates] = useState<SupersedeCandidate[]>([])
  // Only an active reference that has no successor yet can be replaced, so one reference never
  // gets the form and the link to a successor together.
  const mayReplace = profile?.isOwner === true && status === 'APPROVED_ACTIVE' && !supersededById
  // With no link to show and no right to replace, the whole card is left out. This return must
  // stay below the hooks, which React needs to run in the same order on every render.
  if (!supersedesId && !supersededById && !mayReplace) return null

  async function handleOpen() {
    // The candidates are asked for at each opening, so a reopened form does not rely on an old
    // list.
    const found = await referenceLibraryService.listSupersedeCandidates(id)
    if (found.success) setCandidates(found.data)
    // Opening comes after the answer, so the form appears with its candidates in place.
    setOpen(true)
  }

  // The form is hidden rather than unmounted when closed, so state it holds outlasts closing and
  // reopening. It is mounted from the start and must therefore cope with an empty list of
  // candidates.
  return (
    <Card title={t('relationshipsTitle')}>
      {supersedesId && (
        <p>
          <Link to={`/references/${supersedesId}`}>{t('supersedesLabel')}</Link>
        </p>
      )}
      {supersededById && (
        <p>
          <Link to={`/references/${supersededById}`}>{t('supersededByLabel')}</Link>
        </p>
      )}
      {mayReplace && !isOpen && (
        <Button variant="ghost" onClick={() => void handleOpen()}>
          {t('markSupersededAction')}
        </Button>
      )}
      {mayReplace && (
        <div hidden={!isOpen} className={styles.form}>
          <SupersessionForm
            referenceId={id}
            candidates={candidates}
            onClose={() => setOpen(false)}
            onDone={onChanged}
          />
        </div>
      )}
    </Card>
  )
}
