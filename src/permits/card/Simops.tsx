/*
 * Warns of other work at the same place and time, and lets a manager accept it with written
 * measures. Pressing review opens the field and notes which overlaps were on screen; accepting
 * sends the measures with those ids, and the callback given to page.act closes the field again.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Notice } from '@/ui/Notice'
import { TextField } from '@/ui/TextField'
import { permitRepository } from '../permitRepository'
import { Overlaps } from './Overlaps'
import type { PermitPart } from './PermitCard'

/** Others who work in the same place at the same time. */
export function Simops({ permit: { id, simops, overlaps }, page }: PermitPart) {
  const { t } = useTranslation('permits')
  // Null means the field is closed; an empty string means it is open with nothing typed, which
  // keeps the accept button disabled.
  const [measures, setMeasures] = useState<string | null>(null)
  // Somebody else may come while the measures are typed.
  const [read, setRead] = useState<string[]>([])
  if (!simops || simops.result === 'ALLOW') return null
  const { result, count, acceptedAt } = simops
  // Once accepted, the overlaps to list are those with the verdict ACCEPTED instead of the
  // result's own. Before that, a WARNING lists its WARNING overlaps and leaves out those judged
  // otherwise.
  const judged = acceptedAt ? 'ACCEPTED' : result
  const shown = overlaps.filter(({ verdict }) => verdict === judged)
  // A BLOCK is never open for acceptance, whatever the rights of the reader.
  const isOpen = result === 'WARNING' && !acceptedAt
  const mayAccept = isOpen && page.canManage
  return (
    <Notice
      tone={result === 'BLOCK' ? 'danger' : acceptedAt ? 'info' : 'warning'}
      title={t(`simops.${result}`, { count })}
    >
      <Overlaps overlaps={shown} page={page} />
      {acceptedAt && (
        <p>
          {t('simops.accepted', {
            name: simops.acceptedByName,
            date: page.when(acceptedAt),
            note: simops.acceptanceNote,
          })}
        </p>
      )}
      {isOpen && !mayAccept && <p>{t('route.waitingFor', { name: t('life.prestartBy') })}</p>}
      {mayAccept && measures === null && (
        <ButtonRow>
          <Button
            size="sm"
            onClick={() => {
              setMeasures('')
              // Fixes the ids at this click. If p2 is listed now and p3 appears later, p3 is
              // displayed, but ['p2'] is what gets sent.
              setRead(shown.map((other) => other.id))
            }}
          >
            {t('simops.review')}
          </Button>
        </ButtonRow>
      )}
      {mayAccept && measures !== null && (
        <>
          <TextField
            name={`simops-${id}`}
            label={t('simops.measures')}
            value={measures}
            onChange={({ target }) => setMeasures(target.value)}
          />
          <ButtonRow>
            <Button
              disabled={measures.trim() === ''}
              loading={page.busy === `sm-${id}`}
              onClick={() =>
                page.act(
                  `sm-${id}`,
                  () => permitRepository.acceptSimops(id, measures, read),
                  () => setMeasures(null),
                )
              }
            >
              {t('simops.accept')}
            </Button>
          </ButtonRow>
        </>
      )}
    </Notice>
  )
}
