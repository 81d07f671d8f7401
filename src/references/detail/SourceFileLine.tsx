/*
 * Draws one stored file of a reference: a link that opens it, its extraction status, and below
 * that an excerpt of the text or the reason for the failure. Which parts appear follows from
 * extractionStatus alone or together with the text or error that belongs to it. The line keeps no
 * state: starting an extraction is left to onExtract, and its progress comes back as isExtracting
 * and turn.
 */
import { useTranslation } from 'react-i18next'
import { FailureText } from '@/core/FailureText'
import { formatShortDate } from '@/core/formatShortDate'
import { openWhenReady } from '@/core/openWhenReady'
import { Button } from '@/ui/Button'
import { LinkButton } from '@/ui/LinkButton'
import { StatusBadge } from '@/ui/StatusBadge'
import {
  referenceLibraryService,
  type ExtractionOutcome,
  type ReferenceSourceFile,
} from '../referenceLibraryService'
import styles from './detail.module.css'

/** The content types whose text the backend can read. */
const EXTRACTABLE_FILE_TYPES = [
  'application/pdf',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
]

/**
 * Counted in characters of the string, without the ellipsis: a text of 600 is shown whole, one of
 * 601 is cut to 600 and gets the ellipsis.
 */
const EXCERPT_LENGTH = 600

const excerptOf = (text: string) =>
  text.length > EXCERPT_LENGTH ? `${text.slice(0, EXCERPT_LENGTH)}…` : text

interface SourceFileLineProps {
  file: ReferenceSourceFile
  isExtracting: boolean
  /** How far a long file is. */
  turn?: ExtractionOutcome
  onExtract: () => void
}

export function SourceFileLine({ file, isExtracting, turn, onExtract }: SourceFileLineProps) {
  // fileSize is in bytes and is shown in whole kilobytes: 1536 becomes 2 KB, and anything below
  // 512 reads 0 KB.
  const { fileType, fileSize, uploadedAt, extractionStatus, extractedText, extractionError } = file
  const { t, i18n } = useTranslation('references')
  const uploaded = formatShortDate(uploadedAt, i18n.language)
  // Both must hold: the file has not been attempted yet and its type is one of the readable ones.
  // With any other status the button is gone.
  const isExtractable = extractionStatus === 'NOT_ATTEMPTED' && EXTRACTABLE_FILE_TYPES.includes(fileType)
  // A file that needs OCR counts as failed here, so that its extractionError is shown as well.
  const hasFailed = extractionStatus === 'FAILED' || extractionStatus === 'REQUIRES_OCR'
  return (
    <div className={styles.file}>
      <div className={styles.row}>
        <LinkButton
          onClick={() =>
            void openWhenReady(() => referenceLibraryService.getSourceFileSignedUrl(file.storagePath))
          }
        >
          <bdi>{`${fileType} (${Math.round(fileSize / 1024)} KB)`}</bdi> - <bdi>{uploaded}</bdi>
        </LinkButton>
        <StatusBadge status={extractionStatus}>{t(`extractionStatus.${extractionStatus}`)}</StatusBadge>
        {isExtractable && (
          <Button variant="ghost" size="sm" loading={isExtracting} onClick={onExtract}>
            {t('extractAction')}
          </Button>
        )}
        {turn && <span role="status">{t('pagesRead', { read: turn.pagesRead, pages: turn.pages })}</span>}
      </div>
      {extractionStatus === 'SUCCEEDED' && extractedText && (
        // Reached by the keyboard, which scrolls it.
        <p className={styles.excerpt} tabIndex={0}>
          {excerptOf(extractedText)}
        </p>
      )}
      {hasFailed && extractionError && (
        <p className={styles.warning}>
          <FailureText>{extractionError}</FailureText>
        </p>
      )}
    </div>
  )
}
