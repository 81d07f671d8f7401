/*
 * Records the outcome of one check in steps: choosing a result reveals the note, and a finding
 * also reveals the fields of a follow-up action. The entries live in a single draft under the
 * check's id. From them each render derives `newAction`, and the button sends it with the result
 * and the note to `assuranceService.recordCheck`.
 */
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import type { useAction } from '@/core/useAction'
import { useTyped } from '@/core/useTyped'
import type { useOrgLists } from '@/organisation/useOrgLists'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Choice } from '@/ui/Choice'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Stack } from '@/ui/Stack'
import { TextField } from '@/ui/TextField'
import {
  ASSURANCE_RESULTS,
  type AssuranceCheck,
  type AssuranceResult,
  assuranceService,
} from '../assuranceService'

/**
 * The blank draft, which also gives the draft its type. Each entry is a text, with '' for nothing
 * chosen. The object is shared between checks, so it must be copied and not written to, as
 * `change` does.
 */
const NOTHING = { result: '', note: '', title: '', assigneeId: '', dueDate: '' }

interface RecordCheckProps {
  check: AssuranceCheck
  people: ReturnType<typeof useOrgLists>['people']
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}

/** What was found when a sample was verified. What it takes appears with the result. */
export function RecordCheck({ check, people, action, onChanged }: RecordCheckProps) {
  const { t, i18n } = useTranslation('assurance')
  const { id } = check
  const [typed, setTyped] = useTyped<typeof NOTHING>(`assurance check ${id}`)
  const entries = typed ?? NOTHING
  // Lays the changes over the entries of this render, so the stored draft is a complete record
  // from the first change on: choosing OK first stores that result with the other four entries
  // blank.
  const change = (changes: Partial<typeof NOTHING>) => setTyped(() => ({ ...entries, ...changes }))
  // The id in the name keeps the inputs apart when several checks are on the page.
  const field = (name: keyof typeof NOTHING) => ({
    name: `${name}-${id}`,
    value: entries[name],
    onChange: ({ target }: { target: { value: string } }) => change({ [name]: target.value }),
  })
  const { result, note, title, assigneeId, dueDate } = entries
  // A title typed under FINDING stays in the draft if the result is then switched to OK, but this
  // check keeps it from being sent. A finding with a blank title is recorded without an action. An
  // assignee or date left blank goes out as null, not as an empty text.
  const newAction =
    result === 'FINDING' && title.trim()
      ? { title: title.trim(), assigneeId: assigneeId || null, dueDate: dueDate || null }
      : null

  // The note is needed for each result, not just for a finding. The button sits inside the part
  // shown for a non-empty `result`, which is why the cast to AssuranceResult holds there.
  return (
    <fieldset aria-label={textIn(i18n.language, check.label, check.labelAr)}>
      <Stack>
        <Choice
          size="sm"
          label={t('checks.result')}
          value={(result || null) as AssuranceResult | null}
          onChange={(chosen) => change({ result: chosen })}
          options={ASSURANCE_RESULTS.map((one) => ({
            value: one,
            label: t(`checks.status.${one}`),
            tone: one === 'FINDING' ? 'danger' : one === 'NOT_APPLICABLE' ? 'neutral' : undefined,
          }))}
        />
        {result && (
          <>
            <TextField {...field('note')} label={t('checks.note')} required />
            {result === 'FINDING' && (
              <FormGrid columns={3}>
                <TextField {...field('title')} label={t('checks.capaTitle')} />
                <SelectField
                  {...field('assigneeId')}
                  label={t('checks.assignee')}
                  options={optionsOf(people, { none: '—' })}
                />
                <TextField {...field('dueDate')} type="date" label={t('checks.due')} />
              </FormGrid>
            )}
            <ButtonRow>
              <Button
                sends
                size="sm"
                disabled={!note.trim()}
                loading={action.busy === id}
                onClick={() =>
                  void action.run(
                    id,
                    () => assuranceService.recordCheck(id, result as AssuranceResult, note.trim(), newAction),
                    {
                      failed: t('saveError'),
                      // Dropping the draft brings `entries` back to NOTHING, so the result is no
                      // longer chosen and the fields beneath it close.
                      done: () => {
                        setTyped(() => null)
                        return onChanged()
                      },
                    },
                  )
                }
              >
                {t('checks.record')}
              </Button>
            </ButtonRow>
          </>
        )}
      </Stack>
    </fieldset>
  )
}
