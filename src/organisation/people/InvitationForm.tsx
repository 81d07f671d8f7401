/*
 * Collects what is needed to invite somebody and sends it through `invite`. The job function
 * steers the rest: it decides which roles are offered and whether a contractor must be named.
 * Submitting checks both needs first, then runs the invitation, and hands the outcome to the
 * parent through onSent, which also learns of a mail that did not leave.
 */
import type { ChangeEvent, FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import type { RoleKey } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { Note } from '@/ui/Note'
import { byName } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { invite } from './invite'
import type { SentInvitation } from './InviteDialog'
import styles from './InviteDialog.module.css'
import { allowedRoles, findJobFunction, useJobFunctionName } from './jobFunctions'
import type { PeopleControls } from './peopleControls'

/**
 * Empty strings mean nothing chosen yet, and match the selects' first options. The role starts
 * with a real value, since its select has no empty option.
 */
const EMPTY = { fullName: '', email: '', jobFunction: '', contractor: '', role: 'employee' as RoleKey }

interface InvitationFormProps {
  controls: Pick<PeopleControls, 'jobFunctions' | 'contractors'>
  onSent: (sent: SentInvitation) => void
}

export function InvitationForm({ controls: { jobFunctions, contractors }, onSent }: InvitationFormProps) {
  const { t } = useTranslation(['people', 'common'])
  const nameOf = useJobFunctionName()
  const { run, busy, error, setError } = useAction()
  const { values, change, field } = useFields(EMPTY)
  // Looked up on each render from the stored key, so it is undefined until a job function is
  // chosen; the submit button stays disabled that long.
  const jobFunction = findJobFunction(jobFunctions, values.jobFunction)
  const roles = allowedRoles(jobFunction)

  function handleJobFunction({ target }: ChangeEvent<HTMLSelectElement>) {
    // Looked up by the new key, because `values` still holds the previous choice during this
    // event.
    const allowed = allowedRoles(findJobFunction(jobFunctions, target.value))
    // Keeps the chosen role if the new job function allows it, else takes the first allowed one.
    // If 'employee' is chosen and only 'viewer' is allowed, the role becomes 'viewer'; with no
    // allowed role at all it falls back to 'employee'.
    const role = allowed.includes(values.role) ? values.role : (allowed[0] ?? 'employee')
    // Both go in one change, so the role never stands beside a job function that was picked
    // without checking it.
    change({ jobFunction: target.value, role })
  }

  async function handleSubmit(event: FormEvent) {
    event.preventDefault()
    if (!jobFunction) return setError(t('invite.jobFunctionRequired'))
    // The contractor's field is not marked as required, so the browser lets an empty one through
    // and this check gives the message.
    if (jobFunction.contractorSide && !values.contractor) return setError(t('invite.contractorRequired'))
    // A contractor picked earlier stays in `values` after a switch to a job function that hides
    // the field. That does no harm here, as `invite` sends it only for a contractor-side job
    // function.
    await run('invite', () => invite({ ...values, jobFunction, contractorId: values.contractor }), {
      failed: t('invite.error'),
      // An invitation whose mail failed still counts as sent: the warning takes the mail's own
      // error, or a general text if there is none.
      done: ({ emailSent, emailError, failure }) =>
        onSent({
          email: values.email,
          failure,
          warning: emailSent ? '' : emailError || t('invite.emailFailed'),
        }),
    })
  }

  return (
    <form onSubmit={handleSubmit}>
      <TextField {...field('fullName')} required disabled={busy !== null} label={t('invite.fullName')} />
      <TextField
        {...field('email')}
        required
        disabled={busy !== null}
        type="email"
        label={t('columns.email')}
      />
      <SelectField
        {...field('jobFunction')}
        required
        label={t('columns.jobFunction')}
        options={[
          { value: '', label: t('invite.chooseJobFunction') },
          ...jobFunctions.map((choice) => ({ value: choice.key, label: nameOf(choice) })),
        ]}
        onChange={handleJobFunction}
      />
      {jobFunction?.contractorSide && (
        <SelectField
          {...field('contractor')}
          label={t('columns.contractor')}
          options={[
            { value: '', label: t('invite.chooseContractor') },
            ...byName(contractors.map(({ id, name }) => ({ value: id, label: name }))),
          ]}
        />
      )}
      <SelectField
        {...field('role')}
        label={t('columns.role')}
        options={roles.map((role) => ({ value: role, label: t(`common:roles.${role}`) }))}
      />
      <div className={styles.end}>
        <Note>
          {t(`roleHints.${values.role}`)} {t('invite.jobFunctionHint')}
        </Note>
        <ErrorMessage>{error}</ErrorMessage>
        <Button type="submit" fullWidth loading={busy !== null} disabled={!jobFunction}>
          {t('invite.submit')}
        </Button>
      </div>
    </form>
  )
}
