import { useTranslation } from 'react-i18next'
import { correctiveActionService } from '@/registers/correctiveActionService'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useTyped } from '@/core/useTyped'
import { type ActionFields, detailsOf, EMPTY_ACTION } from './actionFields'
import { type ActionChoices, ActionFormFields } from './ActionFormFields'

/** What was typed, and the action that exists since its first half was saved. */
type Typed = ActionFields & { createdId?: string }

/** An action that somebody thought of. What was typed stays until it has arrived as a whole. */
export function NewActionForm({ people, projects, onSaved, ...manner }: EditorManner & ActionChoices) {
  const { t } = useTranslation('assetPages')
  const [typed, change] = useTyped<Typed>('new corrective action')
  const values = typed ?? EMPTY_ACTION

  async function save() {
    const details = detailsOf({ ...values, title: values.title.trim() })
    let id = typed?.createdId
    if (!id) {
      const created = await correctiveActionService.create({
        sourceType: 'OTHER',
        sourceId: null,
        title: values.title.trim(),
        description: values.description,
        assignedUserId: values.assignedUserId,
        dueDate: values.dueDate,
      })
      if (!created.success) return created
      id = created.data.correctiveActionId
      // If the rest fails, pressing again finishes this one and makes no second.
      change((before) => ({ ...(before ?? EMPTY_ACTION), createdId: id }))
    }
    return correctiveActionService.changeDetails(id, details)
  }

  return (
    <EditorForm
      {...manner}
      subject="create"
      saveLabel={t('detail.createCapa')}
      isComplete={values.title.trim() !== ''}
      save={save}
      failed={t('actionError')}
      onSaved={(saved) => {
        change(() => null)
        return onSaved(saved)
      }}
    >
      <ActionFormFields
        id="new"
        values={values}
        people={people}
        projects={projects}
        onChange={(changes) => change((before) => ({ ...(before ?? EMPTY_ACTION), ...changes }))}
      />
    </EditorForm>
  )
}
