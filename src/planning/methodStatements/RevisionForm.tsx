/*
 * Asks for a reason, creates a new version of an approved statement and goes to it. The typed
 * reason lives in an editor of its own, while the action and the way to read the statement again
 * come from the caller. EditorForm ties these together, and the id returned by the save decides
 * the page that opens.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { EditorForm } from '@/core/EditorForm'
import type { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import { Textarea } from '@/ui/Textarea'
import { methodStatementRepository } from '../methodStatementRepository'

interface RevisionFormProps {
  id: string
  action: ReturnType<typeof useAction>
  /** Reads the statement again, which a colleague may have revised meanwhile. */
  reread: () => Promise<unknown>
  onClose: () => void
}

/** Begins the next version of an approved statement, and opens it. */
export function RevisionForm({ id, action, reread, onClose }: RevisionFormProps) {
  const { t } = useTranslation(['methodStatements', 'common'])
  const navigate = useNavigate()
  // The id is part of the editor's key, so a reason typed for one statement is kept apart from
  // that of another.
  const editor = useEditor(`revision-${id}`, null, { revisionReason: '' })
  const { revisionReason } = editor.values
  // A reason of spaces does not count as complete. Navigation replaces the history entry, so Back
  // does not return to the version that was just revised.
  return (
    <EditorForm
      action={action}
      editor={editor}
      isComplete={revisionReason.trim() !== ''}
      saveLabel={t('common:submitAction')}
      save={() => methodStatementRepository.reviseApproved(id, revisionReason)}
      failed={t('reviseError')}
      onSaved={async ({ newMethodStatementId }) =>
        navigate(`/method-statements/${newMethodStatementId}`, { replace: true })
      }
      reread={reread}
      onClose={onClose}
    >
      <Textarea {...editor.field('revisionReason')} label={t('reasonLabel')} rows={2} required />
    </EditorForm>
  )
}
