import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { EditorForm } from '@/core/EditorForm'
import type { useAction } from '@/core/useAction'
import { Textarea } from '@/ui/Textarea'
import { useFields } from '@/ui/useFields'
import { methodStatementRepository } from '../methodStatementRepository'

interface RevisionFormProps {
  id: string
  action: ReturnType<typeof useAction>
  onClose: () => void
}

/** Begins the next version of an approved statement, and opens it. */
export function RevisionForm({ id, action, onClose }: RevisionFormProps) {
  const { t } = useTranslation(['methodStatements', 'common'])
  const navigate = useNavigate()
  const { values, field } = useFields({ revisionReason: '' })
  return (
    <EditorForm
      action={action}
      subject="revise"
      isComplete={values.revisionReason.trim() !== ''}
      saveLabel={t('common:submitAction')}
      save={() => methodStatementRepository.reviseApproved(id, values.revisionReason)}
      failed={t('reviseError')}
      onSaved={async ({ newMethodStatementId }) =>
        navigate(`/method-statements/${newMethodStatementId}`, { replace: true })
      }
      onClose={onClose}
    >
      <Textarea {...field('revisionReason')} label={t('reasonLabel')} rows={2} required />
    </EditorForm>
  )
}
