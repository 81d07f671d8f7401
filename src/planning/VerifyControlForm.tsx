/*
 * Records one verification of a critical control, either for a permit or for the whole site. The
 * result chosen steers the rest: a pass may resolve an earlier failure, while a failed or unknown
 * result needs a note before it can be saved. The page supplies the action runner and the
 * reloading, and the form keeps just its own entries. Refusals that can be foreseen are shown
 * before saving, without blocking the button.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { RefusalAhead } from '@/core/RefusalAhead'
import { OVERTAKEN, type ServiceResult } from '@/core/serviceResult'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Choice } from '@/ui/Choice'
import { FileInput } from '@/ui/FileInput'
import { FormField } from '@/ui/FormField'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import {
  type ControlVerification,
  type CriticalControl,
  criticalControlRepository,
  VERIFICATION_LEVELS,
  VERIFICATION_RESULTS,
  type VerificationResult,
} from './criticalControlRepository'

interface VerifyControlFormProps {
  /**
   * The whole object goes along with the verification, version included, so it should be the one
   * last read.
   */
  control: Pick<CriticalControl, 'id' | 'version' | 'evidenceRequired'>
  /** None for the whole site. */
  permitId: string | null
  /** What a pass may resolve. */
  openFailures: ControlVerification[]
  /** The page's one action at a time, which loads the page again when it is done. */
  run: (key: string, operation: () => Promise<ServiceResult<null>>, done: () => unknown) => Promise<boolean>
  /**
   * The key of the action now running, or null. It may belong to something else on the page.
   */
  busy: string | null
  /** Reads the control again, when somebody has changed it meanwhile. */
  reread: () => unknown
  onDone?: () => unknown
}

const TONES = { VERIFIED: undefined, FAILED: 'danger', UNKNOWN: 'danger', NOT_APPLICABLE: 'neutral' } as const

/**
 * The level is kept as text for the select field and turned into a number on sending.
 */
const NOTHING_YET = { level: '1', resolvesId: '', note: '' }

/** What somebody found who checked a critical control. */
export function VerifyControlForm(props: VerifyControlFormProps) {
  const { control, permitId, openFailures, run, busy, reread, onDone } = props
  const { t } = useTranslation('criticalControls')
  const { profile } = useAuth()
  const organizationId = profile?.organizationId ?? ''
  // Tells this form from others on the page: control c1 gives ccv-c1-site for the site and
  // ccv-c1-p7 for permit p7. It names the action, the evidence input and, as a prefix, the fields.
  const key = `ccv-${control.id}-${permitId ?? 'site'}`
  const { values, change, field } = useFields(NOTHING_YET, `${key}-`)
  const [result, setResult] = useState<VerificationResult>('VERIFIED')
  const [file, setFile] = useState<File | null>(null)
  const isPass = result === 'VERIFIED'
  // Undefined while nothing is chosen, as no failure has an empty id. The warnings below compare
  // it with the current level and user: a level 2 failure with level 1 chosen warns that the level
  // is too low, and so does one that the same user recorded.
  const resolved = openFailures.find(({ id }) => id === values.resolvesId)
  const isFailure = result === 'FAILED' || result === 'UNKNOWN'

  const handleRecord = () =>
    run(
      key,
      async () => {
        const sent = await criticalControlRepository.verify({
          organizationId,
          control,
          permitId,
          level: Number(values.level),
          result,
          note: values.note.trim(),
          resolvesId: values.resolvesId || null,
          file,
        })
        // Somebody else changed the control first. It is read again before the action ends, and
        // the failure is still returned, so that the user learns of it and can try again with the
        // newer control.
        if (sent.code === OVERTAKEN) await reread()
        return sent
      },
      () => {
        // Runs after success only. The note, the resolved failure and the file belong to the
        // verification just saved; level and result stay for the next one.
        change({ note: '', resolvesId: '' })
        setFile(null)
        return onDone?.()
      },
    )

  // The button spins for this form's own key only. For FAILED and UNKNOWN it stays disabled while
  // the note is empty or just spaces, matching the label that calls the note required.
  return (
    <>
      <FormField label={t('verify.result')}>
        <Choice
          label={t('verify.result')}
          value={result}
          options={VERIFICATION_RESULTS.map((value) => ({
            value,
            label: t(`result.${value}`),
            tone: TONES[value],
          }))}
          onChange={(value) => {
            setResult(value)
            // The field for resolving a failure is hidden for anything but a pass. Without this
            // its last choice would stay in the values and be sent with a failed result.
            if (value !== 'VERIFIED') change({ resolvesId: '' })
          }}
        />
      </FormField>
      <FormGrid columns={3}>
        <SelectField
          {...field('level')}
          label={t('verify.level')}
          options={VERIFICATION_LEVELS.map((level) => ({ value: String(level), label: t(`level.${level}`) }))}
        />
        {isPass && openFailures.length > 0 && (
          <SelectField
            {...field('resolvesId')}
            label={t('verify.resolves')}
            options={[
              { value: '', label: t('verify.resolvesNone') },
              ...openFailures.map(({ id, result: failure, level, verifierName, note }) => ({
                value: id,
                label: [t(`result.${failure}`), t(`level.${level}`), verifierName, note?.slice(0, 40)]
                  .filter(Boolean)
                  .join(' · '),
              })),
            ]}
          />
        )}
        <TextField {...field('note')} label={t(isFailure ? 'verify.noteRequired' : 'verify.note')} />
        <FileInput
          name={`${key}-evidence`}
          label={t(isPass && control.evidenceRequired ? 'verify.evidenceRequired' : 'verify.evidence')}
          accept="application/pdf,image/*"
          allowCamera
          value={file}
          onChange={setFile}
        />
      </FormGrid>
      {resolved && Number(values.level) < resolved.level && (
        <RefusalAhead>A RESOLUTION NEEDS THE SAME LEVEL OR HIGHER</RefusalAhead>
      )}
      {resolved && resolved.verifiedBy === profile?.id && (
        <RefusalAhead>SOMEONE ELSE MUST RESOLVE THIS</RefusalAhead>
      )}
      <ButtonRow>
        <Button
          variant={isFailure ? 'danger' : 'primary'}
          disabled={isFailure && values.note.trim() === ''}
          loading={busy === key}
          onClick={handleRecord}
        >
          {t('verify.save')}
        </Button>
      </ButtonRow>
    </>
  )
}
