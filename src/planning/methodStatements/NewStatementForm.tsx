import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { EditorForm } from '@/core/EditorForm'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { useTyped } from '@/core/useTyped'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { methodStatementRepository } from '../methodStatementRepository'

const EMPTY = { title: '', projectName: '', workAreas: '', projectDescription: '' }

export function NewStatementForm({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation('methodStatements')
  const navigate = useNavigate()
  const action = useAction()
  const [typed, change] = useTyped<typeof EMPTY>('new method statement')
  const texts = typed ?? EMPTY
  const field = (id: string, name: keyof typeof EMPTY) => ({
    name: id,
    value: texts[name],
    onChange: ({ target }: { target: { value: string } }) =>
      change((before) => ({ ...EMPTY, ...before, [name]: target.value })),
  })

  return (
    <>
      <ErrorMessage>{action.error}</ErrorMessage>
      <EditorForm
        action={action}
        subject="create"
        isComplete={texts.title.trim() !== ''}
        saveLabel={t('createAction')}
        save={() => methodStatementRepository.createMethodStatement(texts)}
        failed={t('saveError')}
        onSaved={async ({ methodStatementId }) => {
          change(() => null)
          await navigate(`/method-statements/${methodStatementId}`)
        }}
        onClose={onClose}
      >
        <TextField {...field('msTitle', 'title')} label={t('newTitleLabel')} required />
        <FormGrid columns={2}>
          <TextField {...field('msProject', 'projectName')} label={t('projectNameLabel')} />
          <TextField {...field('msAreas', 'workAreas')} label={t('workAreasLabel')} />
        </FormGrid>
        <Textarea {...field('msDescription', 'projectDescription')} label={t('projectDescriptionLabel')} />
        <Note>{t('newHint')}</Note>
      </EditorForm>
    </>
  )
}
