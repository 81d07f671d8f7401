import { useTranslation } from 'react-i18next'
import { correctiveActionService } from '@/registers/correctiveActionService'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { ok } from '@/core/serviceResult'
import { useEditor } from '@/core/useEditor'
import { sent } from '@/ui/formTexts'
import { CHOSEN, EMPTY_ACTION } from './actionFields'
import { type ActionChoices, ActionFormFields } from './ActionFormFields'

interface NewActionFormProps extends Omit<EditorManner, 'onSaved'>, ActionChoices {
  onSaved: (id: string) => Promise<unknown>
}

/** An action that somebody thought of. */
export function NewActionForm({ people, projects, ...manner }: NewActionFormProps) {
  const { t } = useTranslation('assetPages')
  const editor = useEditor('new-action', null, {
    ...EMPTY_ACTION,
    /** The action that exists since the first half of it was saved. */
    createdId: '',
  })
  const { createdId, ...values } = editor.values
  const title = values.title.trim()

  function handleClose() {
    // What is entered here next may be another action.
    editor.change({ createdId: '' })
    manner.onClose()
  }

  async function save() {
    let id = createdId
    if (!id) {
      const created = await correctiveActionService.create({
        sourceType: 'OTHER',
        sourceId: null,
        title,
        description: values.description,
        assignedUserId: values.assignedUserId,
        dueDate: values.dueDate,
      })
      if (!created.success) return created
      id = created.data.correctiveActionId
      // If the rest fails, pressing again finishes this one and makes no second.
      editor.change({ createdId: id })
    }
    const changed = await correctiveActionService.changeDetails(id, sent({ ...values, title }, CHOSEN))
    return changed.success ? ok(id) : changed
  }

  return (
    <EditorForm
      {...manner}
      editor={editor}
      onClose={handleClose}
      outlivesCancel
      saveLabel={t('detail.createCapa')}
      isComplete={title !== ''}
      save={save}
      failed={t('actionError')}
    >
      <ActionFormFields field={editor.field} people={people} projects={projects} />
    </EditorForm>
  )
}
