/*
 * Starts a toolbox talk from a topic, an optional project, a time and notes. The values live in
 * the editor, and EditorForm runs the save through the parent's action. Saving waits for a topic
 * that is more than blanks, and the id of the new talk then goes to onStarted.
 */
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { EditorForm } from '@/core/EditorForm'
import { toDateTimeLocalValue } from '@/core/localMoment'
import type { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import type { Project } from '@/organisation/projectsRepository'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { workforceRepository } from '../workforceRepository'

interface NewTalkFormProps {
  action: ReturnType<typeof useAction>
  projects: Project[]
  onStarted: (talkId: string) => Promise<unknown>
  onClose: () => void
}

export function NewTalkForm({ action, projects, onStarted, onClose }: NewTalkFormProps) {
  const { t } = useTranslation('workforce')
  // The time starts at the present moment, in the local form without a zone that a datetime-local
  // input requires; an ISO string ending in Z would leave that input empty.
  const editor = useEditor('talk', null, {
    topic: '',
    projectId: '',
    conductedAt: toDateTimeLocalValue(new Date(now())),
    notes: '',
  })
  const { field } = editor
  // On saving, the local time becomes UTC: 09:30 typed at UTC+3 is sent as 06:30Z. An emptied time
  // falls back to the moment of saving, and an empty project becomes null, while the topic goes
  // out trimmed.
  const { topic, projectId, conductedAt, notes } = editor.values
  return (
    <EditorForm
      action={action}
      editor={editor}
      saveLabel={t('toolbox.start')}
      isComplete={topic.trim() !== ''}
      save={() =>
        workforceRepository.createTalk({
          topic: topic.trim(),
          notes,
          projectId: projectId || null,
          activityKeys: [],
          conductedAt: new Date(conductedAt || now()).toISOString(),
        })
      }
      failed={t('saveError')}
      onSaved={({ talkId }) => onStarted(talkId)}
      onClose={onClose}
    >
      <FormGrid columns={3}>
        <TextField {...field('topic')} label={t('toolbox.topic')} required />
        <SelectField
          {...field('projectId')}
          label={t('toolbox.project')}
          options={optionsOf(projects, { none: '—' })}
        />
        <TextField {...field('conductedAt')} type="datetime-local" label={t('toolbox.time')} />
      </FormGrid>
      <Textarea {...field('notes')} label={t('toolbox.points')} rows={3} />
    </EditorForm>
  )
}
