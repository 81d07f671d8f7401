import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { OutsideLink } from '@/ui/OutsideLink'
import {
  referenceLibraryService,
  type ExtractionOutcome,
  type ReferenceRecord,
  type ReferenceSourceFile,
} from '../referenceLibraryService'
import styles from './detail.module.css'
import { SourceFileLine } from './SourceFileLine'

interface SourceCardProps {
  reference: ReferenceRecord
  files: ReferenceSourceFile[]
  onExtracted: () => Promise<unknown>
}

export function SourceCard({ reference: { sourceFileUrl }, files, onExtracted }: SourceCardProps) {
  const { t } = useTranslation('references')
  const { run, busy } = useAction()
  const [turn, setTurn] = useState<ExtractionOutcome>()
  /** Why the file that was chosen for a new reference could not be stored. */
  const missingFile = (useLocation().state as { missingFile?: string } | null)?.missingFile

  // Whatever came of it, the file's own line tells.
  const extract = (id: string) =>
    run(id, async () => {
      const outcome = await referenceLibraryService.extractSourceFile(id, setTurn)
      await onExtracted()
      setTurn(undefined)
      return outcome
    })

  return (
    <Card title={t('sourceTitle')}>
      {missingFile && files.length === 0 && (
        <>
          <p className={styles.warning}>{t('sourceNotUploaded')}</p>
          <ErrorMessage>{missingFile}</ErrorMessage>
        </>
      )}
      {sourceFileUrl && (
        <p>
          <OutsideLink address={sourceFileUrl}>{sourceFileUrl}</OutsideLink>
        </p>
      )}
      {!sourceFileUrl && files.length === 0 && <Note>{t('noSourceFiles')}</Note>}
      {files.map((file) => (
        <SourceFileLine
          key={file.id}
          file={file}
          isExtracting={busy === file.id}
          turn={busy === file.id ? turn : undefined}
          onExtract={() => void extract(file.id)}
        />
      ))}
    </Card>
  )
}
