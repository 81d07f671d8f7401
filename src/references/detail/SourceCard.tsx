/*
 * Shows where a reference comes from: its outside link, its stored files and, for an owner, a
 * button that adds another file. Extraction and upload are two separate actions, and both end by
 * calling or handing over onChanged, so that fresh statuses and files can come in through the
 * props. The one thing kept here is the progress of a running extraction, which goes to the line
 * of the file concerned.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { fail } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { OutsideLink } from '@/ui/OutsideLink'
import { PickFileButton } from '@/ui/PickFileButton'
import { isTooLarge } from '../library/sourceFiles'
import {
  referenceLibraryService,
  type ExtractionOutcome,
  type ReferenceRecord,
  type ReferenceSourceFile,
} from '../referenceLibraryService'
import { SOURCE_FILE_TYPES } from '../sourceFileName'
import styles from './detail.module.css'
import { SourceFileLine } from './SourceFileLine'

interface SourceCardProps {
  reference: ReferenceRecord
  files: ReferenceSourceFile[]
  onChanged: () => Promise<unknown>
}

export function SourceCard({ reference, files, onChanged }: SourceCardProps) {
  const { id: referenceId, organizationId, sourceFileUrl } = reference
  const { t } = useTranslation(['references', 'common'])
  const { profile } = useAuth()
  // Actions are named by file id, so comparing busy with a file's id finds the line that is being
  // extracted.
  const { run, busy } = useAction()
  // Kept apart from the extraction, so that an upload has its own busy state and its error appears
  // under the button.
  const adding = useAction()
  const [turn, setTurn] = useState<ExtractionOutcome>()
  /** Why the file that was chosen for a new reference could not be stored. */
  const missingFile = (useLocation().state as { missingFile?: string } | null)?.missingFile

  // Whatever came of it, the file's own line tells.
  const extract = (id: string) =>
    run(id, async () => {
      // setTurn is handed over as the callback for progress, and its latest value is what the line
      // shows as pages read.
      const outcome = await referenceLibraryService.extractSourceFile(id, setTurn)
      // Awaited before the progress is cleared, so the page count stays until the reload has
      // finished. It also runs when the outcome is a failure, because the new status has to be
      // fetched then too.
      await onChanged()
      setTurn(undefined)
      return outcome
    })

  // A file that is too large becomes a failed result without any upload, and so takes the same
  // path to adding.error as a failed upload.
  const add = (file: File) =>
    adding.run(
      'add',
      async () =>
        isTooLarge(file)
          ? fail(t('sourceTooLarge'))
          : referenceLibraryService.uploadSourceFile(referenceId, organizationId, file),
      { done: onChanged },
    )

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
      {organizationId && profile?.isOwner && (
        <PickFileButton
          accept={SOURCE_FILE_TYPES}
          label={adding.busy ? t('common:loading') : t('addSourceAction')}
          disabled={adding.busy !== null}
          onPick={(file) => void add(file)}
        />
      )}
      <ErrorMessage>{adding.error}</ErrorMessage>
    </Card>
  )
}
