import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { toMoment } from '@/core/localMoment'
import { useTyped } from '@/core/useTyped'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Dangers } from '../card/Checks'
import type { PermitPart } from '../card/PermitCard'
import { permitRepository } from '../permitRepository'
import type { Entries } from './stepKind'
import type { PermitForm } from './permitSteps'
import { stepKind } from './stepKinds'
import { useSignature } from './useSignature'

/** What was entered, as the backend takes it. */
const sentAs: Partial<Record<string, (value: string) => unknown>> = {
  nextUserId: (id) => id || null,
  responsibleUntil: toMoment,
  windowEnd: toMoment,
  areaSafe: (ticked) => ticked === '1',
}

interface StepFormProps extends PermitPart {
  form: PermitForm
  /** Not where the form around it is left by a button of its own. */
  canCancel?: boolean
  onClose: () => void
}

/** What somebody reads, enters and signs to take a permit to its next step. */
export function StepForm({ form, permit, page, canCancel = true, onClose }: StepFormProps) {
  const { t } = useTranslation(['permits', 'common'])
  const { id } = permit
  const kind = stepKind(form, permit)
  const { Fields, signAs, action } = kind
  const [proposed] = useState(() => kind.proposes?.({ permit, page }))
  const [typed, change] = useTyped<Entries>(`${form} ${id}`)
  const entries = { ...proposed, ...typed }
  // When an answer was lost on its way, pressing again asks for the same step and not for another.
  const [request] = useState(() => crypto.randomUUID())
  const signature = useSignature(id, page.me?.organizationId ?? '')

  const enter = (entered: Entries) => change((before) => ({ ...before, ...entered }))
  const field = (name: string) => ({
    name: `${form}-${name}-${id}`,
    value: entries[name] ?? '',
    onChange: ({ target }: { target: { value: string } }) => enter({ [name]: target.value }),
  })

  function handleClose() {
    change(() => null)
    onClose()
  }

  function handleConfirm() {
    const payload = Object.fromEntries(
      kind.sends.flatMap((name) => {
        const value = entries[name]
        return value === undefined ? [] : [[name, (sentAs[name] ?? String)(value)]]
      }),
    )
    const send = (signed: object) =>
      typeof action === 'string'
        ? permitRepository.transition(id, action, { ...payload, ...signed }, request)
        : action(id, payload)
    return page.act<unknown>(`form-${id}`, () => (signAs ? signature.sign(send) : send({})), handleClose)
  }

  return (
    <Card title={t(kind.title)}>
      {kind.letsWorkGoOn && <Dangers permit={permit} />}
      <Fields permit={permit} page={page} entries={entries} enter={enter} field={field} />
      {signAs && signature.field(t(signAs))}
      <ButtonRow areApart>
        <Button
          variant={kind.variant}
          disabled={kind.needsNext && !entries.nextUserId}
          loading={page.busy === `form-${id}`}
          onClick={handleConfirm}
        >
          {t(kind.confirm ?? 'form.confirm')}
        </Button>
        {canCancel && (
          <Button variant="ghost" onClick={handleClose}>
            {t('common:cancel')}
          </Button>
        )}
      </ButtonRow>
    </Card>
  )
}
