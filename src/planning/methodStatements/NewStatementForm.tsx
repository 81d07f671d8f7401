/*
 * Collects a title and three optional texts, creates a method statement from them and opens the
 * page of the new record. One editor holds the values and gives the inputs their props, and one
 * action supplies the error shown above the form. EditorForm receives both; the route comes from
 * the `methodStatementId` in the save result.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { EditorForm } from '@/core/EditorForm'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { methodStatementRepository } from '../methodStatementRepository'

/**
 * Defined outside the component, so `useEditor` gets the same object on each render. Its keys are
 * also the shape sent to `createMethodStatement`.
 */
const EMPTY = { title: '', projectName: '', workAreas: '', projectDescription: '' }

export function NewStatementForm({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation('methodStatements')
  const navigate = useNavigate()
  const action = useAction()
  const editor = useEditor('statement', null, EMPTY)
  const { values, field } = editor

  // Only the title decides completeness, and it is trimmed first, so a title of spaces does not
  // count. The values themselves are sent untrimmed.
  return (
    <>
      <ErrorMessage>{action.error}</ErrorMessage>
      <EditorForm
        action={action}
        editor={editor}
        isComplete={values.title.trim() !== ''}
        saveLabel={t('createAction')}
        save={() => methodStatementRepository.createMethodStatement(values)}
        failed={t('saveError')}
        onSaved={async ({ methodStatementId }) => navigate(`/method-statements/${methodStatementId}`)}
        onClose={onClose}
        outlivesCancel
      >
        <TextField {...field('title')} name="msTitle" label={t('newTitleLabel')} required />
        <FormGrid columns={2}>
          <TextField {...field('projectName')} name="msProject" label={t('projectNameLabel')} />
          <TextField {...field('workAreas')} name="msAreas" label={t('workAreasLabel')} />
        </FormGrid>
        <Textarea
          {...field('projectDescription')}
          name="msDescription"
          label={t('projectDescriptionLabel')}
        />
        <Note>{t('newHint')}</Note>
      </EditorForm>
    </>
  )
}
