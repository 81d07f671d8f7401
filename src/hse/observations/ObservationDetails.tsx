/*
 * Shows one observation with its facts, corrective action link, SIF panel and attachments, and
 * lets supervising users move it on to its next step. What they type lives in one draft per
 * observation, which field binds to the inputs and follow sends along with the chosen step. Steps
 * run through the action handed in by the parent, so the busy state is shared with whatever else
 * uses that action, and onChanged is passed as its done callback. A closed observation offers
 * reopening; any other offers closing and, while no corrective action is linked, raising one.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useAuth } from '@/core/auth'
import { FollowersNote } from '@/core/FollowersNote'
import { formatShortDate } from '@/core/formatShortDate'
import { isSupervising } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import type { useAction } from '@/core/useAction'
import { useTyped } from '@/core/useTyped'
import { AttachmentsCard } from '@/organisation/endingCards'
import type { useOrgLists } from '@/organisation/useOrgLists'
import { hseRegistersService, type Observation } from '@/registers/hseRegistersService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Facts } from '@/ui/Facts'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Stack } from '@/ui/Stack'
import { TextField } from '@/ui/TextField'
import { SifPanel } from '../SifPanel'

/**
 * Stands in while nothing has been typed. Its keys set the draft's type and the names that field
 * accepts, and they go to updateObservation unchanged, so renaming one changes the request as
 * well.
 */
const NOTHING = { note: '', assignedUserId: '', dueDate: '' }

interface ObservationDetailsProps {
  observation: Observation
  people: ReturnType<typeof useOrgLists>['people']
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}

/** What was done about an observation, and what its followers do next. */
export function ObservationDetails({ observation, people, action, onChanged }: ObservationDetailsProps) {
  const { t, i18n } = useTranslation(['hseRegisters', 'assetPages'])
  const { profile } = useAuth()
  const { id, status, correctiveActionId, closureNote, closedByName, closedAt, immediateAction } = observation
  const [typed, setTyped] = useTyped<typeof NOTHING>(`observation ${id}`)
  const entries = typed ?? NOTHING
  // Binds one input to one key of the draft. The id in the name keeps the inputs of several
  // observations apart: for id 17 the note is called note-17.
  const field = (name: keyof typeof NOTHING) => ({
    name: `${name}-${id}`,
    value: entries[name],
    // Carries the other entries over, because the returned object becomes the whole draft: typing
    // a note must not lose a due date already chosen.
    onChange: ({ target }: { target: { value: string } }) =>
      setTyped(() => ({ ...entries, [name]: target.value })),
  })
  // Decides only whether the steps and their inputs are shown; the facts, the SIF panel and the
  // attachments are rendered either way.
  const mayFollowUp = isSupervising(profile)
  // Builds the props of a step's button. The busy key joins step and id, so closing observation 17
  // runs as CLOSE17 and marks that button alone as loading, not the close button of another
  // observation sharing the same action.
  const follow = (step: 'RAISE_ACTION' | 'CLOSE' | 'REOPEN') => ({
    loading: action.busy === step + id,
    // Reopening sends just the id and the step, so a note left in the draft does not travel with
    // it. The other two steps send all three entries, with empty texts for what was not filled in.
    onClick: () =>
      void action.run(
        step + id,
        () =>
          hseRegistersService.updateObservation({ id, action: step, ...(step === 'REOPEN' ? {} : entries) }),
        { failed: t('saveError'), done: onChanged },
      ),
  })

  return (
    <Stack>
      <TranslatedText as="div" text={observation.description} isRepeated />
      <Facts
        facts={[
          [
            t('observations.immediateAction'),
            immediateAction && <TranslatedText text={immediateAction} />,
            true,
          ],
          [
            `${t('observations.closedBy', { name: closedByName ?? '' })} · ${formatShortDate(closedAt, i18n.language)}`,
            closureNote && <TranslatedText text={closureNote} />,
            true,
          ],
        ]}
      />
      {correctiveActionId && (
        <Link to={`/corrective-actions?focus=${correctiveActionId}`}>
          {t('observations.status.ACTION_RAISED')}
        </Link>
      )}
      <SifPanel sourceType="OBSERVATION" sourceId={id} />
      <AttachmentsCard compact entity="OBSERVATION" entityId={id} onChanged={onChanged} />
      {status !== 'CLOSED' && <FollowersNote />}
      {mayFollowUp && status === 'CLOSED' && (
        <ButtonRow>
          <Button size="sm" variant="ghost" {...follow('REOPEN')}>
            {t('observations.reopen')}
          </Button>
        </ButtonRow>
      )}
      {mayFollowUp && status !== 'CLOSED' && (
        <>
          {!correctiveActionId && (
            <FormGrid columns={3} alignItems="end">
              <SelectField
                {...field('assignedUserId')}
                label={t('observations.assignee')}
                options={optionsOf(people, { none: '—' })}
              />
              <TextField {...field('dueDate')} type="date" label={t('observations.dueDate')} />
              <ButtonRow>
                <Button sends size="sm" {...follow('RAISE_ACTION')}>
                  {t('observations.raiseAction')}
                </Button>
              </ButtonRow>
            </FormGrid>
          )}
          <TextField {...field('note')} label={t('observations.closureNote')} required />
          <ButtonRow>
            <Button size="sm" variant="ghost" disabled={!entries.note.trim()} {...follow('CLOSE')}>
              {t('observations.close')}
            </Button>
          </ButtonRow>
        </>
      )}
    </Stack>
  )
}
