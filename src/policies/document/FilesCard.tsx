/*
 * Lists the files of a document with how far the reading of their text has come, and lets the user
 * start that reading. An empty list is explained, with a further note for those who are not the
 * owner.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { codeText } from '@/core/codeText'
import { FailureText } from '@/core/FailureText'
import { referenceLibraryService, type ReferenceSourceFile } from '@/references/referenceLibraryService'
import { sourceFileName } from '@/references/sourceFileName'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import styles from '../entries.module.css'
import { ActionButton } from '../rules/ActionButton'

interface FilesCardProps {
  files: readonly ReferenceSourceFile[]
}

export function FilesCard({ files }: FilesCardProps) {
  // The first namespace is the default; keys from the other need the "references:" prefix.
  const { t } = useTranslation(['policies', 'references'])
  // While there is no profile, the reader is treated as somebody other than the owner.
  const { profile } = useAuth()
  // The button stays until a file has been read with success, so a failed reading can be tried
  // again. The file's id is part of the action's name, which tells the buttons of several files
  // apart.
  return (
    <Card title={t('document.filesTitle')}>
      {files.length === 0 && <Note>{t('document.noFiles')}</Note>}
      {files.length === 0 && !profile?.isOwner && <Note>{t('references:onlyOwnerAdds')}</Note>}
      <ul className={styles.entries}>
        {files.map(({ id, storagePath, extractionStatus, extractionError }) => (
          <li key={id} className={styles.entry}>
            <div className={styles.line}>
              <bdi>{sourceFileName(storagePath)}</bdi>
              <StatusBadge status={extractionStatus}>
                {codeText('references', 'extractionStatus', extractionStatus)}
              </StatusBadge>
              {extractionStatus !== 'SUCCEEDED' && (
                <ActionButton
                  action={`read ${id}`}
                  operation={() => referenceLibraryService.extractSourceFile(id)}
                  variant="ghost"
                  size="sm"
                >
                  {t('document.readFile')}
                </ActionButton>
              )}
            </div>
            {extractionError && (
              <div className={styles.warning}>
                <FailureText>{extractionError}</FailureText>
              </div>
            )}
          </li>
        ))}
      </ul>
    </Card>
  )
}
