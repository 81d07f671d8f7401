/*
 * Collects a request to have some of a permit's blockers accepted as a risk. The texts and dates
 * are held by useEditor under a subject that names the permit, while the ticked codes are plain
 * component state. Sending goes through page.act, whose key also drives the button's loading
 * state, and cancelling ends in the same handler that forgets the entries and closes.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { useEditor } from '@/core/useEditor'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { riskAcceptanceService } from '../riskAcceptanceService'
import type { PermitPage } from '../usePermitPage'

/**
 * Scope and review date are left out and may stay empty. The expiry is checked separately in
 * isComplete.
 */
const REQUIRED = ['reason', 'riskImpact', 'compensatingControls'] as const
const NOTHING_YET = {
  reason: '',
  riskImpact: '',
  compensatingControls: '',
  scope: '',
  expiresAt: '',
  reviewDate: '',
}

interface AcceptanceFormProps {
  permitId: string
  /**
   * The codes that can be ticked. With an empty list nothing can be chosen, so the request cannot
   * be sent.
   */
  codes: string[]
  page: PermitPage
  onClose: () => void
}

export function AcceptanceForm({ permitId, codes, page, onClose }: AcceptanceFormProps) {
  const { t } = useTranslation(['criticalControls', 'common'])
  // The permit's id keeps a text typed for one permit from turning up in the form of another.
  const subject = `risk acceptance ${permitId}`
  const { values, field, isResumed, forget } = useEditor(subject, null, NOTHING_YET, `accept-${permitId}-`)
  // Starts with all codes ticked. The ticks are not among the editor's values, so a form that is
  // mounted again has all of them ticked even where its texts are resumed.
  const [ticked, setTicked] = useState(codes)
  // Spaces alone do not count as a text. The check on expiresAt also protects the sending:
  // toISOString throws on the date made from an empty string. The field gives local time without a
  // zone, so 2031-01-01T18:00 typed at UTC+3 is sent as 2031-01-01T15:00:00.000Z.
  const isComplete =
    ticked.length > 0 && values.expiresAt !== '' && REQUIRED.every((name) => values[name].trim() !== '')
  // Closing alone would leave the entries with the editor, and they would come back when the form
  // is opened again.
  const handleClose = () => {
    forget()
    onClose()
  }
  return (
    <>
      {isResumed && <Note>{t('common:resumedNote')}</Note>}
      <div role="group" aria-label={t('acceptance.codes')}>
        <strong>{t('acceptance.codes')}</strong>
        {codes.map((code) => (
          <TickField
            key={code}
            name={`accept-${permitId}-${code}`}
            label={codeText('criticalControls', 'acceptance.code', code)}
            isTicked={ticked.includes(code)}
            onChange={(isTicked) =>
              setTicked(isTicked ? [...ticked, code] : ticked.filter((one) => one !== code))
            }
          />
        ))}
      </div>
      <FormGrid columns={2}>
        <Textarea {...field('reason')} label={t('acceptance.reason')} required />
        <Textarea {...field('riskImpact')} label={t('acceptance.riskImpact')} required />
        <Textarea {...field('compensatingControls')} label={t('acceptance.compensating')} required />
        <Textarea {...field('scope')} label={t('acceptance.scope')} />
        <TextField {...field('expiresAt')} type="datetime-local" label={t('acceptance.expiresAt')} required />
        <TextField {...field('reviewDate')} type="date" label={t('acceptance.reviewDate')} />
      </FormGrid>
      <ButtonRow>
        <Button
          sends
          disabled={!isComplete}
          loading={page.busy === `accept-${permitId}`}
          onClick={() =>
            page.act(
              `accept-${permitId}`,
              () =>
                riskAcceptanceService.request(permitId, {
                  ...values,
                  blockerCodes: ticked,
                  expiresAt: new Date(values.expiresAt).toISOString(),
                }),
              handleClose,
            )
          }
        >
          {t('acceptance.send')}
        </Button>
        <Button variant="ghost" onClick={handleClose}>
          {t('common:cancel')}
        </Button>
      </ButtonRow>
    </>
  )
}
