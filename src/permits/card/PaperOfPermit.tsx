/*
 * Offers a permit for printing and as a PDF and, once it has been approved, tells the date and a
 * short code of the approved copy. Both buttons go through page.show under keys of their own that
 * hold the permit's id, so only the one that is at work shows as loading.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Note } from '@/ui/Note'
import { downloadPermitPdf, printPermitDocument } from '../document/makePermitDocument'
import type { PermitPart } from './PermitCard'

/** The permit on paper, and the code that tells whether a paper is the approved one. */
export function PaperOfPermit({ permit, page }: PermitPart) {
  const { t } = useTranslation('permits')
  // The note depends on approvedAt alone. Its code is the first 12 characters of approvedHash.
  const { id, approvedAt, approvedHash } = permit
  return (
    <>
      {approvedAt && (
        <Note>
          {t('route.approvedCopy', {
            date: page.when(approvedAt),
            code: approvedHash?.slice(0, 12) ?? '',
          })}
        </Note>
      )}
      <ButtonRow>
        <Button
          variant="ghost"
          loading={page.busy === `print-${id}`}
          onClick={() => page.show(`print-${id}`, () => printPermitDocument(permit))}
        >
          {t('route.print')}
        </Button>
        <Button
          variant="ghost"
          loading={page.busy === `pdf-${id}`}
          onClick={() => page.show(`pdf-${id}`, () => downloadPermitPdf(permit))}
        >
          {t('route.downloadPdf')}
        </Button>
      </ButtonRow>
    </>
  )
}
