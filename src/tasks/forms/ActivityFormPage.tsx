/*
 * Renders the form for one activity from its description and hands the answers to useTaskCreation.
 * Entries are kept by field name exactly as the controls report them; turning them into values
 * happens elsewhere, through readAnswers. The same entries decide which fields are shown or locked
 * and what UnfinishedChecks lists. One set of limits serves the panel, the field labels and the
 * creation of the task.
 */
import { useEffect, useState, type FormEvent, type ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { GoverningLimitsPanel } from '@/limits/GoverningLimitsPanel'
import { useGoverningLimits } from '@/limits/useGoverningLimits'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { PageLayout } from '@/ui/PageLayout'
import { TextField } from '@/ui/TextField'
import styles from './ActivityFormPage.module.css'
import { isShown, startEntries, type ActivityForm } from './activityForm'
import { fetchTaskPage } from './fetchTaskPage'
import { FieldControl } from './FieldControl'
import { UnfinishedChecks } from './UnfinishedChecks'
import { useTaskCreation } from './useTaskCreation'

/** Where a supervisor describes a job before it begins. All activities share it; `form` holds what differs. */
export function ActivityFormPage({ form, children }: { form: ActivityForm; children?: ReactNode }) {
  const { t } = useTranslation(['tasks', 'common'])
  const { t: explain } = useTranslation('taskForms')
  const limits = useGoverningLimits(form.activity)
  const { createTask, isBusy, error } = useTaskCreation(form, limits)
  const [title, setTitle] = useState('')
  const [description, setDescription] = useState('')
  // Filled once, at the first render. Each field is expected to have an entry, so another form
  // needs a fresh mount, not just a changed prop.
  const [entries, setEntries] = useState(() => startEntries(form.fields))

  const hasBegun = title !== ''
  // Fetches the task page ahead of need. The effect depends on a boolean, so further letters in
  // the title do not call it again; emptying the title and starting anew does.
  useEffect(() => {
    if (hasBegun) void fetchTaskPage()
  }, [hasBegun])

  function handleSubmit(event: FormEvent) {
    // Without this the browser would submit the form itself and leave the page.
    event.preventDefault()
    // Submitting is possible while the limits are loading, since that state only changes a style
    // here. createTask gets the limits through its hook, and its outcome comes back as isBusy and
    // error.
    void createTask({ title, description }, entries)
  }

  // The filter hides fields but does not clear their entries, so a field that returns shows its
  // former entry, while readAnswers gives undefined for it as long as it is hidden. The entry is
  // stored under its key in form.fields, even where field.name gives the control another name.
  // Updates build on the previous entries, so that changes in quick succession do not overwrite
  // each other.
  return (
    <PageLayout title={explain(form.title)} subtitle={explain(form.subtitle)}>
      {children}
      <GoverningLimitsPanel state={limits} />
      <div className={limits.loading ? styles.awaiting : undefined}>
        <Card>
          <form noValidate onSubmit={handleSubmit}>
            <fieldset disabled={isBusy}>
              <TextField
                name="title"
                label={t('titleLabel')}
                required
                value={title}
                onChange={(event) => setTitle(event.target.value)}
              />
              <TextField
                name="description"
                label={t('descriptionLabel')}
                value={description}
                onChange={(event) => setDescription(event.target.value)}
              />
              {Object.entries(form.fields)
                .filter(([, field]) => isShown(field, entries))
                .map(([name, field]) => (
                  <FieldControl
                    key={name}
                    name={field.name ?? name}
                    field={field}
                    entry={entries[name]!}
                    limits={limits.snapshot}
                    isLocked={field.lockedWhile !== undefined && entries[field.lockedWhile] === true}
                    onChange={(entry) => setEntries((before) => ({ ...before, [name]: entry }))}
                  />
                ))}
            </fieldset>
            <UnfinishedChecks form={form} entries={entries} />
            <ErrorMessage>{error}</ErrorMessage>
            <Button type="submit" fullWidth loading={isBusy}>
              {t('submitAction')}
            </Button>
          </form>
        </Card>
      </div>
    </PageLayout>
  )
}
